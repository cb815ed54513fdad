import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `route`. */
@Component({
  selector: 'lib-route-styles',
  template: '',
  styleUrl: './route.css',
  encapsulation: ViewEncapsulation.None,
})
export class RouteStyles {}
