import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `ring is-gauge`. */
@Component({
  selector: 'lib-score-styles',
  template: '',
  styleUrl: './score.css',
  encapsulation: ViewEncapsulation.None,
})
export class ScoreStyles {}
