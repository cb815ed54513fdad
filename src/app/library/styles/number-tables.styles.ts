import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `table is-dense`, `table is-entries`. */
@Component({
  selector: 'lib-number-tables-styles',
  template: '',
  styleUrl: './number-tables.css',
  encapsulation: ViewEncapsulation.None,
})
export class NumberTablesStyles {}
