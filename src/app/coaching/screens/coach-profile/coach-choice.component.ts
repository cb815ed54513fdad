import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, of, switchMap, tap } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { type Id, sameId } from '#core/ids';
import { TranslationService } from '#core/language/translation.service';
import { entryNotes, type EntryNotes } from '#core/platform/history-entry';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { escapeHtml } from '#core/text';
import { ToastService } from '#core/toast/toast.service';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { DashboardService } from '../../dashboard.service';
import type { CoachListing } from '../../directory.records';
import { fullNameOf } from '../directory-rules';

/** For an athlete without a coach: links to other coaches, and the button that adds the displayed coach. */
@Component({
  selector: 'app-coach-choice',
  imports: [BusyButtonComponent, IconComponent, RouterLink, TranslatePipe],
  template: `
    <a class="btn btn-link" routerLink="/coaches" [state]="notes">{{ 'coachDirectory.backToList' | translate }}</a>
    @if (coach(); as coach) {
      <button
        type="button"
        class="btn btn-default"
        [disabled]="!previous()"
        [routerLink]="[]"
        [queryParams]="{ coachId: previous() }"
        [state]="notes"
      >
        <svg appIcon="chevron-left" />{{ 'coachDirectory.prevCoach' | translate }}
      </button>
      <button
        type="button"
        class="btn btn-default"
        [disabled]="!next()"
        [routerLink]="[]"
        [queryParams]="{ coachId: next() }"
        [state]="notes"
      >
        {{ 'coachDirectory.nextCoach' | translate }}<svg appIcon="chevron-right" />
      </button>
      <button type="button" class="btn btn-primary" [libBusy]="saving.pending()" (click)="ask(coach)">
        {{ 'coachDirectory.addCoach' | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--s2);
    }
    a {
      margin-right: auto;
    }
    @media (max-width: 575px) {
      a,
      .btn-primary {
        width: 100%;
      }
      .btn-default {
        flex: 1;
      }
    }
  `,
})
export class CoachChoiceComponent {
  private readonly dashboardService = inject(DashboardService);
  private readonly profiles = inject(UserProfileService);
  private readonly member = inject(LocalstorageService);
  private readonly messages = inject(MessagesService);
  private readonly toasts = inject(ToastService);
  private readonly texts = inject(TranslationService);

  readonly coaches = input.required<CoachListing[]>();
  readonly coach = input<CoachListing>();

  protected readonly saving = new Saving();
  protected readonly notes: EntryNotes = { coachDirectory: entryNotes().coachDirectory };
  /**
   * The ids of the coaches to page through: those that the directory listed, or all if the directory wasn't opened
   * before.
   */
  private readonly offered = computed(
    () => this.notes.coachDirectory?.shown ?? this.coaches().map(({ coachId }) => coachId),
  );
  private readonly place = computed(() => this.offered().findIndex((id) => sameId(id, this.coach()?.coachId)));
  protected readonly previous = computed<Id | undefined>(() => this.offered()[this.place() - 1]);
  protected readonly next = computed<Id | undefined>(() => this.offered()[this.place() + 1]);

  protected ask(coach: CoachListing): void {
    const question = this.texts.instant('coachDirectory.addQuestion', { name: fullNameOf(coach) });
    void this.messages.ask(escapeHtml(question)).answer.then((isSure) => isSure && this.add(coach));
  }

  private add(coach: CoachListing): void {
    const { coachId, firstName, lastName, email } = coach;
    // The coach is assigned by now. If the athlete's new profile can't be read, add the coach to the cached one.
    const renewProfile = () =>
      this.profiles
        .profile()
        .pipe(
          catchError(() => of(this.member.updateAthleteProfile({ coach: { coachId, firstName, lastName, email } }))),
        );
    const tell = () => this.toasts.show(this.texts.instant('coachDirectory.added', { name: fullNameOf(coach) }));

    this.saving.run(() => this.dashboardService.addCoach(coachId).pipe(switchMap(renewProfile), tap(tell)), {
      failed: (text) => this.messages.defaultErrorModalMessage(text),
    });
  }
}
