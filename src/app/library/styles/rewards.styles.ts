import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `rewards`, `veiled`. */
@Component({
  selector: 'lib-rewards-styles',
  template: '',
  styleUrl: './rewards.css',
  encapsulation: ViewEncapsulation.None,
})
export class RewardsStyles {}
