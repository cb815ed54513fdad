import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `emblem` and other small parts of lists and cards. */
@Component({
  selector: 'lib-small-parts-styles',
  template: '',
  styleUrl: './small-parts.css',
  encapsulation: ViewEncapsulation.None,
})
export class SmallPartsStyles {}
