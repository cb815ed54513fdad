import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `with-rail`, `controls`, `btn-group`. */
@Component({ selector: 'lib-rail-styles', template: '', styleUrl: './rail.css', encapsulation: ViewEncapsulation.None })
export class RailStyles {}
