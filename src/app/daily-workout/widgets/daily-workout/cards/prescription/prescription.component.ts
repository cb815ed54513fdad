import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import type { ScheduledSession, WorkoutResource } from '#schedule/schedule.records';
import { convertToHHMMmob } from '#schedule/session-display';
import { disciplineOf, isBlank, isCompleted } from '#schedule/session-rules';
import { HeightAnimComponent } from './height-anim.component';
import { completedText, plannedText } from './prescription-text';
import { ShowResourcesDetailsDirective } from './show-resources-details.directive';

const PARTS = ['warmUp', 'mainSet', 'coolDown'] as const;
const LABELS = { warmUp: 'Warmup', mainSet: 'Main Set', coolDown: 'Cool Down' };

type Part = (typeof PARTS)[number];

/**
 * Returns the text of one part of the session. If a swim was written by hand, its warm-up begins with the duration,
 * which the written text doesn't mention.
 */
function textOf(session: ScheduledSession, part: Part): string {
  const minutes =
    part === 'warmUp' && isBlank(session) && disciplineOf(session) === 'swim' && Number(session.warmUpDuration);
  return (minutes ? `<div>${minutes} min</div>` : '') + (session.sessionDetail?.[part] ?? '');
}

export const hasPrescription = (session: ScheduledSession): boolean => PARTS.some((part) => textOf(session, part));

/** The texts of warm-up, main set and cool-down: all of them in a column, or one at a time below a switch. */
@Component({
  selector: 'app-prescription',
  imports: [HeightAnimComponent, HorizontalSwitchComponent, ShowResourcesDetailsDirective, TranslatePipe],
  template: `
    <ng-content />
    @if (isExpanded()) {
      @for (section of sections(); track section.label) {
        @if (!$first) {
          <hr />
        }
        <h3>{{ section.label | translate }}</h3>
        <p class="rich-text" [innerHTML]="section.html" [showResourcesDetails]="resources()"></p>
        @if (section.writtenFor) {
          <span class="small muted">{{ 'sessionCard.writtenFor' | translate: { length: section.writtenFor } }}</span>
        }
      }
    } @else {
      <lib-horizontal-switch
        underscoreStyle
        [ariaLabel]="'sessionCard.part' | translate"
        [options]="descriptionTypes()"
        [selectedOption]="selectedDescriptionType()"
        (selectedOptionChange)="selectedDescriptionType.set($event)"
      />
      <app-height-anim [trigger]="selectedDescriptionType()">
        @let selected = selectedSection();
        <p class="rich-text" [innerHTML]="selected.html" [showResourcesDetails]="resources()"></p>
        @if (selected.writtenFor) {
          <span class="small muted">{{ 'sessionCard.writtenFor' | translate: { length: selected.writtenFor } }}</span>
        }
      </app-height-anim>
    }
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    p {
      color: var(--text-soft);
    }
    app-height-anim {
      margin-top: var(--s3);
    }
    p ::ng-deep .resource-link {
      text-decoration: underline;
      text-decoration-thickness: 1px;
      text-underline-offset: 3px;
      white-space: normal;
      cursor: pointer;
    }
    @media (hover: hover) {
      p ::ng-deep .resource-link:hover {
        color: var(--text);
      }
    }
  `,
  host: { class: 'prose' },
})
export class PrescriptionComponent {
  private readonly texts = inject(TranslationService);
  private readonly member = inject(LocalstorageService);

  readonly session = input.required<ScheduledSession>();
  readonly isExpanded = input.required<boolean>();
  readonly resources = input<readonly WorkoutResource[]>([]);

  private readonly offeredParts = computed<readonly Part[]>(() =>
    disciplineOf(this.session()) === 'swim' && !isCompleted(this.session()) ? PARTS : ['warmUp', 'mainSet'],
  );
  protected readonly descriptionTypes = computed(() =>
    this.offeredParts().map((value) => ({ value, displayValue: this.texts.instant(LABELS[value]) })),
  );
  protected readonly selectedDescriptionType = linkedSignal<readonly Part[], Part>({
    source: this.offeredParts,
    computation: (offered, before) => (before && offered.includes(before.value) ? before.value : 'mainSet'),
  });
  protected readonly selectedSection = computed(() => this.sectionOf(this.selectedDescriptionType()));
  protected readonly sections = computed(() =>
    PARTS.filter((part) => textOf(this.session(), part)).map((part) => this.sectionOf(part)),
  );

  private sectionOf(part: Part) {
    const [session, text] = [this.session(), textOf(this.session(), part)];
    return {
      label: LABELS[part],
      html: isCompleted(session) ? completedText(text) : plannedText(text, this.resources()),
      // The duration for which a coach wrote this text, if the session now has another. Only shown to an acting coach,
      // who can correct the text.
      writtenFor: this.member.actsAsAthlete() && convertToHHMMmob(session.writtenFor?.[part]),
    };
  }
}
