import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { AthleteAccessService } from '../athlete-access.service';

/**
 * The frame of all pages of the coach's portal. When one of them opens, the coach stops acting as an athlete. This
 * mustn't happen earlier: if the coach comes from an athlete's page, that page needs its athlete until it is replaced.
 */
@Component({
  selector: 'app-coach-portal',
  imports: [RouterOutlet],
  template: '<router-outlet (activate)="access.leave()" />',
  styles: ':host { display: contents; }',
})
export class CoachPortalComponent {
  protected readonly access = inject(AthleteAccessService);
}
