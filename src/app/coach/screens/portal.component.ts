import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { AthleteAccessService } from '../athlete-access.service';

/**
 * Around each page of the portal, which is for the coach alone, whichever way has led to it. An athlete's page needs its
 * member for as long as it is on show, so the athlete is left only once the portal's page has taken its place.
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
