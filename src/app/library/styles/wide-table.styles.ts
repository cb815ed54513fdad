import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `filters`, `table is-records`, `meters`. */
@Component({
  selector: 'lib-wide-table-styles',
  template: '',
  styleUrl: './wide-table.css',
  encapsulation: ViewEncapsulation.None,
})
export class WideTableStyles {}
