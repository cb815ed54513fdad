import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `inbox`. */
@Component({
  selector: 'lib-inbox-styles',
  template: '',
  styleUrl: './inbox.css',
  encapsulation: ViewEncapsulation.None,
})
export class InboxStyles {}
