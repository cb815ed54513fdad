import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `numbers`, `readout`. */
@Component({
  selector: 'lib-numbers-styles',
  template: '',
  styleUrl: './numbers.css',
  encapsulation: ViewEncapsulation.None,
})
export class NumbersStyles {}
