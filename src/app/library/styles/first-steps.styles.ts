import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `checklist`, `up-next`, `dialog assistant`. */
@Component({
  selector: 'lib-first-steps-styles',
  template: '',
  styleUrl: './first-steps.css',
  encapsulation: ViewEncapsulation.None,
})
export class FirstStepsStyles {}
