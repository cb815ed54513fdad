import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `page-head`, `one-column`, `with-menu`. */
@Component({ selector: 'lib-page-styles', template: '', styleUrl: './page.css', encapsulation: ViewEncapsulation.None })
export class PageStyles {}
