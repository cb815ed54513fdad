import { Component, computed, effect, inject, input, model, output, untracked } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MessagesService } from '#core/dialogs/messages.service';
import { withInnerEdits } from '#core/edits';
import { EditedRecord } from '#core/http/edited-record';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedNumberPipe } from '#core/language/localized-number.pipe';
import { LocalstorageService } from '#core/session/localstorage.service';
import { OverlayComponent } from '#library/overlay/overlay.component';
import type { QvxMember, RatingKey } from '../../quellspan/quellspan.records';
import { QuellspanService } from '../../quellspan/quellspan.service';
import { coachValuesOf, QVX_MEMBERS, RATING_GROUPS, type RatingGroup, stepped } from '../../quellspan/ratings';
import { DISCIPLINE_ICONS } from '../chart-page/chart-parts';
import { RatingColumnComponent } from './rating-column.component';

export type ChangesStatus = 'apply' | 'cancel' | undefined;

/** How much stress of each kind the athlete can take, as a block of bars for each discipline and kind. */
@Component({
  selector: 'lib-quellspan',
  imports: [IconComponent, LocalizedNumberPipe, OverlayComponent, RatingColumnComponent, TranslatePipe],
  templateUrl: './quellspan.component.html',
  styleUrl: './quellspan.component.css',
})
export class QuellspanComponent {
  private readonly quellspan = inject(QuellspanService);
  private readonly session = inject(LocalstorageService);
  private readonly messages = inject(MessagesService);

  readonly qvxViewArray = input(RATING_GROUPS);
  /** Whether the ratings are being edited. Cancelling or a successful save sets this to false. */
  readonly editModeOn = model(false);
  /**
   * Set by the parent component to save ("apply") or discard ("cancel") the edits. It is reset at once, so that the
   * parent can set the same value again.
   */
  readonly changesStatus = model<ChangesStatus>();
  readonly isCoachAccess = input(false);
  readonly isRunQor = input(false);
  readonly saveInProcess = output<boolean>();

  protected readonly icons = DISCIPLINE_ICONS;
  protected readonly saving = new Saving();
  protected readonly ratings = new EditedRecord({
    read: () => this.quellspan.qvx(),
    save: (profile) => {
      const { coach, athlete } = this.session;
      return this.quellspan.saveQVX(coach().coachId, athlete().athleteId, coachValuesOf(profile));
    },
    merge: withInnerEdits,
    failed: console.error,
  });
  protected readonly profile = this.ratings.draft;

  protected readonly disciplines = computed(() =>
    QVX_MEMBERS.flatMap((member) => {
      const ratings = this.profile()?.[member];
      return ratings && (!this.isRunQor() || ratings.sessionType === 'run') ? { member, ratings } : [];
    }),
  );

  constructor() {
    effect(() => {
      const status = this.changesStatus();
      untracked(() => {
        this.changesStatus.set(undefined);
        if (status === 'apply') this.apply();
        if (status === 'cancel') this.cancel();
      });
    });
  }

  protected changeValue(member: QvxMember, key: RatingKey, group: RatingGroup, isUp: boolean): void {
    this.profile.update((profile) => profile && { ...profile, [member]: stepped(profile[member], group, key, isUp) });
  }

  private apply(): void {
    if (!this.profile() || !this.isCoachAccess()) return;
    this.saveInProcess.emit(true);
    this.saving.run(() => this.ratings.save(), {
      done: () => {
        this.saveInProcess.emit(false);
        this.editModeOn.set(false);
      },
      failed: (text) => {
        this.saveInProcess.emit(false);
        this.messages.defaultErrorModalMessage(text);
      },
    });
  }

  private cancel(): void {
    this.ratings.cancel();
    this.editModeOn.set(false);
  }
}
