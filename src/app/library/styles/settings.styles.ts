import { Component, ViewEncapsulation } from '@angular/core';

/** For `useStyles`: `card settings`, `setting`, `wells`. */
@Component({
  selector: 'lib-settings-styles',
  template: '',
  styleUrl: './settings.css',
  encapsulation: ViewEncapsulation.None,
})
export class SettingsStyles {}
