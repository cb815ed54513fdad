import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `season`, `phase`, `week-date`, `race-block`. */
@Component({
  selector: 'lib-season-styles',
  template: '',
  styleUrl: './season.css',
  encapsulation: ViewEncapsulation.None,
})
export class SeasonStyles {}
