import { Component } from '@angular/core';
import { DataPreferencesComponent } from '../data-preferences/data-preferences.component';
import { NotificationPreferencesComponent } from '../notification-preferences/notification-preferences.component';
import { TrainingPreferencesComponent } from '../training-preferences/training-preferences.component';
import { UserPreferencesComponent } from '../user-preferences/user-preferences.component';

/**
 * The page with all preference cards. The first card reads the profile again, which also updates the cached copy that
 * the notification card shows.
 */
@Component({
  selector: 'app-preferences',
  imports: [
    DataPreferencesComponent,
    NotificationPreferencesComponent,
    TrainingPreferencesComponent,
    UserPreferencesComponent,
  ],
  template: `
    <app-training-preferences />
    <app-user-preferences />
    <app-notification-preferences />
    <app-data-preferences />
  `,
  host: { class: 'stack' },
})
export class PreferencesComponent {}
