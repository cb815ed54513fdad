import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { answerOf, readAgain } from '#core/http/answer-of';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { LocalstorageService } from '#core/session/localstorage.service';
import { escapeHtml } from '#core/text';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { AvatarComponent } from '#library/picture/avatar.component';
import { DashboardService } from '../../dashboard.service';
import type { CoachListing, CoachTestimonial } from '../../directory.records';
import { lettersOf } from '../../letters';
import { isPublished, testimonialMarkupOf } from '../directory-rules';
import { AddTestimonialComponent } from './add-testimonial.component';

const SAMPLES = 3;
const SUBMITTED = 30;

/** The testimonials about a coach. The coach's own athletes can add one, but a coach who acts as an athlete can't. */
@Component({
  selector: 'app-coach-testimonials',
  imports: [AvatarComponent, BusyButtonComponent, IconComponent, LoadErrorComponent, TranslatePipe],
  template: `
    <header>
      <h2>{{ 'coachDirectory.testimonials.title' | translate }}</h2>
      @if (mayWrite()) {
        @if (isSubmitted()) {
          <p class="notice is-success" role="status">
            <svg appIcon="check" />{{ 'coachDirectory.testimonials.submitted' | translate }}
          </p>
        } @else {
          <button type="button" class="btn btn-default" [libBusy]="saving.pending()" (click)="write()">
            {{ 'coachDirectory.testimonials.add' | translate }} +
          </button>
        }
      }
    </header>
    @if (reading.error()) {
      <lib-load-error [reading]="reading" />
    } @else if (shown().length) {
      <ul class="list">
        @for (testimonial of shown(); track $index) {
          <li class="list-item">
            <lib-avatar [person]="{}" [photoPath]="testimonial.athletePhotoSmall" />
            <div class="main">
              <b>{{ testimonial.athleteName }}</b>
              <p [innerHTML]="markupOf(testimonial)"></p>
            </div>
          </li>
        }
      </ul>
    } @else if (!reading.isLoading()) {
      <p class="muted">{{ 'coachDirectory.testimonials.none' | translate }}</p>
    }
    @if (hasMore()) {
      <button type="button" class="btn btn-default" (click)="samples.set(!samples())">
        {{ 'coachDirectory.testimonials.' + (samples() ? 'showMore' : 'showLess') | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--s2);
    }
    header {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: var(--s2);
    }
    .list-item {
      align-items: start;
      padding-block: var(--s3);
    }
  `,
  host: { class: 'card' },
})
export class TestimonialsComponent {
  private readonly dashboardService = inject(DashboardService);
  private readonly member = inject(LocalstorageService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);

  readonly coach = input.required<CoachListing>();
  readonly isOwnCoach = input(false);

  private readonly coachId = computed(() => this.coach().coachId);
  protected readonly reading = rxResource({
    params: this.coachId,
    stream: ({ params }) => this.dashboardService.getCoachTestimonials(params),
  });
  private readonly answer = answerOf(this.reading);
  private readonly all = computed(() => (Array.isArray(this.answer()) ? this.answer()! : []));
  private readonly published = computed(() => this.all().filter(isPublished));

  protected readonly markupOf = testimonialMarkupOf;
  protected readonly saving = new Saving();
  /** Whether only the first `SAMPLES` testimonials are listed. */
  protected readonly samples = linkedSignal({ source: this.coachId, computation: () => true });
  protected readonly shown = computed(() => this.published().slice(0, this.samples() ? SAMPLES : undefined));
  protected readonly hasMore = computed(() => this.published().length > SAMPLES);
  protected readonly mayWrite = computed(() => this.isOwnCoach() && !this.member.actsAsAthlete());
  protected readonly isSubmitted = signal(false);
  /** The testimonial that was sent last. If it couldn't be stored, the dialog contains it the next time. */
  private unsent = '';

  protected write(): void {
    const dialog = this.dialogs.open(AddTestimonialComponent, { inputs: { draft: this.unsent }, backdrop: 'static' });
    dialog.instance.testimonial.subscribe((message) => this.send(message));
  }

  private send(message: string): void {
    const { athleteId, firstName, lastName } = this.member.athlete()!;
    const testimonial = {
      message,
      athleteId: athleteId!,
      athleteName: [firstName, lastName].filter(Boolean).join(' '),
      athleteLocation: '',
      statusCode: SUBMITTED,
      sortOrder: '-1',
      coachId: this.coachId(),
      coachName: this.coach().firstName,
    };
    this.unsent = message;
    const isIt = (other: CoachTestimonial) =>
      sameId(other.athleteId, athleteId) && lettersOf(testimonialMarkupOf(other)) === lettersOf(escapeHtml(message));
    const isThere = () =>
      this.dashboardService.getCoachTestimonials(this.coachId()).pipe(map((list) => list.some(isIt) || undefined));
    const request = this.dashboardService.addTestimonial(testimonial);
    this.saving.run(() => this.saving.once.send<unknown>(testimonial, request, isThere), {
      done: () => {
        this.isSubmitted.set(true);
        this.samples.set(true);
        readAgain(this.reading);
      },
      failed: (text) => this.messages.defaultErrorModalMessage(text),
      fallback: 'lib.confirmationModalV2.defaultErrorMessage',
    });
  }
}
