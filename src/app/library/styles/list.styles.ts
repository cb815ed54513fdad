import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `list`, `list-item`, `ranking`. */
@Component({ selector: 'lib-list-styles', template: '', styleUrl: './list.css', encapsulation: ViewEncapsulation.None })
export class ListStyles {}
