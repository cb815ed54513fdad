import { TitleCasePipe } from '@angular/common';
import { Component, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { formatDuration } from '#core/time/format-duration';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineIconOf, disciplineOf, secondsOf } from '#schedule/session-rules';

/** Asks to which of several sessions a data file belongs. */
@Component({
  selector: 'app-link-session',
  imports: [DialogHeadComponent, IconComponent, LocalizedDatePipe, TitleCasePipe, TranslatePipe],
  templateUrl: './link-session.component.html',
  styles: `
    /* Not every browser lets a positioned row hold what lies over it; a transformed one does. */
    tbody > tr {
      transform: translate(0);
    }
    /* The radio button lies unseen over its whole row. */
    input {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      margin: 0;
      appearance: none;
      outline-offset: -2px;
      cursor: pointer;
    }
    /* The ring tells that a row has to be chosen, even when there is only one. */
    .date {
      display: flex;
      align-items: center;
      gap: var(--s2);
    }
    .date::before {
      content: '';
      flex: none;
      box-sizing: border-box;
      width: 18px;
      height: 18px;
      border: 1.5px solid var(--text-muted);
      border-radius: var(--round);
    }
    .is-active .date::before {
      border: 6px solid currentColor;
    }
    .table td {
      padding-block: var(--s1);
      white-space: normal;
    }
    .table tr > td:first-child {
      position: static;
    }
  `,
})
export class LinkSessionComponent {
  /** The sessions to choose from, in spite of the name. */
  readonly files = input<ScheduledSession[]>([]);
  readonly displayModal = input<DisplayModal>();
  readonly session = output<ScheduledSession>();

  protected readonly selectedSession = signal<ScheduledSession | null>(null);
  protected readonly disciplineOf = disciplineOf;
  protected readonly disciplineIconOf = disciplineIconOf;

  protected convertToHHMM({ plannedTotal }: ScheduledSession): string {
    return formatDuration(secondsOf(plannedTotal), 'HH:mm');
  }

  protected getSession(session: ScheduledSession): void {
    this.session.emit(session);
    this.closeModal();
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }
}
