import { Component, input } from '@angular/core';

export type SlidePicture = 'graph' | 'score' | 'sessions';

/** A drawing of one of the application's cards, without words so that it fits every language. */
@Component({
  selector: 'app-slide-picture',
  templateUrl: './slide-picture.component.html',
  styles: `
    svg {
      display: block;
      width: 100%;
      stroke-linecap: round;
      stroke-linejoin: round;
    }
    text {
      font-weight: 700;
      text-anchor: middle;
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class SlidePictureComponent {
  readonly picture = input.required<SlidePicture>();

  protected readonly scores = [
    { color: 'var(--swim)', value: 44 },
    { color: 'var(--bike)', value: 67 },
    { color: 'var(--run)', value: 58 },
  ];
  /** The drawn sessions. Each of their steps is a pair of zone and width. */
  protected readonly sessions = [
    { color: 'var(--swim)', isDone: true, steps: bars([1, 30], [3, 22], [1, 10], [3, 22], [1, 10], [3, 22], [1, 26]) },
    { color: 'var(--bike)', isDone: true, steps: bars([1, 24], [2, 26], [4, 18], [2, 14], [5, 14], [2, 22], [1, 24]) },
    { color: 'var(--run)', isDone: false, steps: bars([1, 22], [2, 24], [3, 24], [4, 20], [5, 12], [2, 16], [1, 24]) },
  ];
}

function bars(...steps: [zone: number, width: number][]) {
  return steps.map(([zone, width], index) => ({
    x: steps.slice(0, index).reduce((sum, [, before]) => sum + before + 2, 0),
    width,
    height: zone * 8,
    color: `var(--z${zone})`,
  }));
}
