import { Location } from '@angular/common';
import { Component, computed, effect, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { answerOf, latestOf } from '#core/http/answer-of';
import { retriedResource } from '#core/http/retried-resource';
import { sameId } from '#core/ids';
import { IconComponent } from '#core/icons/icon.component';
import { moduleData } from '#core/module-data';
import { LocalstorageService } from '#core/session/localstorage.service';
import { FooterComponent } from '#library/footer/footer.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { LoadingOverlayComponent } from '#library/loaders/loading-overlay.component';
import { CoachPicturesService } from '../../coach-pictures.service';
import { DashboardService } from '../../dashboard.service';
import type { CoachListing } from '../../directory.records';
import { focusOf } from '../directory-rules';
import { CoachCardComponent } from './coach-card.component';
import { CoachChoiceComponent } from './coach-choice.component';
import { TestimonialsComponent } from './testimonials.component';

const MOST_PICTURES = 4;

/** The profile of the coach whose id is in the URL or, without an id, of the athlete's present coach. */
@Component({
  selector: 'app-coach-profile',
  imports: [
    CoachCardComponent,
    CoachChoiceComponent,
    FooterComponent,
    IconComponent,
    LoadErrorComponent,
    LoadingOverlayComponent,
    TestimonialsComponent,
    TranslatePipe,
  ],
  templateUrl: './coach-profile.component.html',
  styleUrl: './coach-profile.component.css',
  host: { class: 'stack' },
})
export class CoachProfileComponent {
  private readonly dashboardService = inject(DashboardService);
  private readonly coachService = inject(CoachPicturesService);
  private readonly member = inject(LocalstorageService);
  private readonly router = inject(Router);
  protected readonly location = inject(Location);
  protected readonly api = inject(moduleData).baseApiUrl;

  /** The coach's id in the URL's query, if any. */
  readonly coachId = input<string>();

  protected readonly ownCoachId = computed(() => this.member.athlete()?.coach?.coachId || undefined);
  private readonly wantedId = computed(() => this.coachId() || this.ownCoachId());

  protected readonly reading = rxResource({
    params: this.wantedId,
    stream: () => this.dashboardService.getCoaches('', false),
  });
  protected readonly coaches = latestOf(this.reading);
  protected readonly isOwnCoach = computed(() => sameId(this.wantedId(), this.ownCoachId()));
  /**
   * The displayed coach. The athlete's present coach may be missing from the directory. The data then come from the
   * athlete's profile.
   */
  protected readonly coach = computed(() => {
    const listed = this.coaches()?.find(({ coachId }) => sameId(coachId, this.wantedId()));
    return listed ?? (this.coaches() && this.isOwnCoach() ? (this.member.athlete()?.coach as CoachListing) : undefined);
  });
  protected readonly focus = computed(() => (this.coach() ? focusOf(this.coach()!) : []));

  private readonly allPictures = answerOf(
    retriedResource({
      params: computed(() => this.coach()?.coachId),
      stream: ({ params }) => this.coachService.getCoachPics(params),
    }),
  );
  protected readonly pictures = computed(() => this.allPictures()?.slice(0, MOST_PICTURES) ?? []);

  constructor() {
    effect(() => {
      if (this.member.athlete() && !this.wantedId()) void this.router.navigate(['/coaches'], { replaceUrl: true });
    });
  }
}
