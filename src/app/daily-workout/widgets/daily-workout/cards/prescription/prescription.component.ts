import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationService } from '#core/language/translation.service';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import type { ScheduledSession, WorkoutResource } from '#schedule/schedule.records';
import { disciplineOf, isBlank, isCompleted } from '#schedule/session-rules';
import { HeightAnimComponent } from './height-anim.component';
import { completedText, plannedText } from './prescription-text';
import { ShowResourcesDetailsDirective } from './show-resources-details.directive';

const PARTS = ['warmUp', 'mainSet', 'coolDown'] as const;
const LABELS = { warmUp: 'Warmup', mainSet: 'Main Set', coolDown: 'Cool Down' };

type Part = (typeof PARTS)[number];

/** The texts of a blank swim do not tell its warm-up time, so that stands before them. */
function textOf(session: ScheduledSession, part: Part): string {
  const minutes =
    part === 'warmUp' && isBlank(session) && disciplineOf(session) === 'swim' && Number(session.warmUpDuration);
  return (minutes ? `<div>${minutes} min</div>` : '') + (session.sessionDetail?.[part] ?? '');
}

export const hasPrescription = (session: ScheduledSession): boolean => PARTS.some((part) => textOf(session, part));

/** Warm-up, main set and cool-down: below each other, or one at a time under a switch. */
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
        <p [innerHTML]="section.html" [showResourcesDetails]="resources()"></p>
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
        <p [innerHTML]="selectedText()" [showResourcesDetails]="resources()"></p>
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
      overflow-wrap: anywhere;
    }
    app-height-anim {
      margin-top: var(--s3);
    }
    p ::ng-deep :is(ol, ul) {
      padding-left: 1.6em;
      list-style: revert;
    }
    p ::ng-deep .resource-link {
      text-decoration: underline 1px;
      text-underline-offset: 3px;
      cursor: pointer;
    }
    p ::ng-deep .resource-link:hover {
      color: var(--text);
    }
  `,
  host: { class: 'prose' },
})
export class PrescriptionComponent {
  private readonly texts = inject(TranslationService);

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
  protected readonly selectedText = computed(() => this.render(this.selectedDescriptionType()));
  protected readonly sections = computed(() =>
    PARTS.filter((part) => textOf(this.session(), part)).map((part) => ({
      label: LABELS[part],
      html: this.render(part),
    })),
  );

  private render(part: Part): string {
    const text = textOf(this.session(), part);
    return isCompleted(this.session()) ? completedText(text) : plannedText(text, this.resources());
  }
}
