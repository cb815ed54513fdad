import { Component } from '@angular/core';

/** The product's logo, for use inside an element with the class `logo`. */
@Component({
  selector: 'svg[appLogo]',
  template: '<svg:path d="M3 29V15.5A12.5 12.5 0 0 1 15.5 3C21 3 25 6.5 26 11l5 7H21.5A13 13 0 0 1 9 29z" />',
  host: { viewBox: '0 0 32 32', 'aria-hidden': 'true' },
})
export class LogoComponent {}
