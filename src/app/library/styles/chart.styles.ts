import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: the hover box, legend and colours of a chart. */
@Component({
  selector: 'lib-chart-styles',
  template: '',
  styleUrl: './chart.css',
  encapsulation: ViewEncapsulation.None,
})
export class ChartStyles {}
