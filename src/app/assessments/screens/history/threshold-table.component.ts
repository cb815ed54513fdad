import { Component, computed, inject, input, linkedSignal, model, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { DecimalMarkPipe } from '#core/language/decimal-mark.pipe';
import { TranslationService } from '#core/language/translation.service';
import { ViewportService } from '#core/platform/viewport.service';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import type { AccountAddress, AssessedDiscipline, Assessment } from '../../assessment.records';
import { identityOf, isWaiting } from '../../entry-rules';
import { ScoreBadgeComponent } from '../score-badge.component';
import { COLUMNS, SCORE_NAMES } from './columns';
import { dateTextOf } from './entry-facts';
import { ThresholdHistoryViewComponent } from './threshold-history-view.component';

/** The window's width in pixels below which the style sheet turns the rows into cards. */
const LEAST_TABLE_WIDTH = 768;

/** A table with one page of a discipline's history. The parent component edits and deletes the entries. */
@Component({
  selector: 'lib-threshold-table',
  imports: [
    DecimalMarkPipe,
    HorizontalSwitchComponent,
    IconComponent,
    ScoreBadgeComponent,
    ThresholdHistoryViewComponent,
    TranslatePipe,
  ],
  templateUrl: './threshold-table.component.html',
  styles: `
    :host {
      display: block;
      position: relative;
    }
    .from-device {
      vertical-align: -2px;
    }
    .confirm {
      --c: var(--confirm);
    }
    app-score-badge {
      display: inline-grid;
    }
  `,
  host: { class: 'table-wrap' },
})
export class ThresholdTableComponent {
  readonly discipline = input.required<AssessedDiscipline>();
  readonly assessmentsData = input.required<Assessment[]>();
  readonly measurementSystem = input.required<MeasurementSystem>();
  readonly prefDateFormat = input.required<string>();
  readonly accountAddress = input<AccountAddress>();
  readonly loading = input(false);
  readonly isEqualized = input(false);
  readonly cVentOrLocalToggle = model<'cvent' | 'local'>('local');
  /** Emits the entry to edit. Emits undefined when an entry's details are opened, since that ends an edit. */
  readonly edit = output<Assessment | undefined>();
  readonly delete = output<Assessment>();
  readonly notesSaved = output<Assessment>();
  readonly onError = output<unknown>();

  private readonly viewport = inject(ViewportService);
  private readonly translation = inject(TranslationService);
  private readonly selectedAssessment = linkedSignal<AssessedDiscipline, Assessment | undefined>({
    source: this.discipline,
    computation: () => undefined,
  });

  protected readonly isCards = computed(() => this.viewport.width() < LEAST_TABLE_WIDTH);
  protected readonly scoreName = computed(() => SCORE_NAMES[this.discipline()]);
  protected readonly valueSets = computed(() => [
    { value: 'cvent' as const, displayValue: 'Calvent' },
    { value: 'local' as const, displayValue: this.translation.instant('lib.thresholdHistory.local') },
  ]);
  protected readonly columns = computed(() =>
    COLUMNS[this.discipline()]({
      system: this.measurementSystem(),
      isCvent: this.cVentOrLocalToggle() === 'cvent',
      isCards: this.isCards(),
    }),
  );
  protected readonly rows = computed(() =>
    (this.loading() && this.discipline() === 'swim' ? [] : this.assessmentsData()).map((entry) => ({
      entry,
      key: JSON.stringify(identityOf(entry)),
      date: dateTextOf(entry, this.prefDateFormat()),
      cells: this.columns().map(({ title, cellOf }) => ({ title, ...cellOf(entry) })),
      score: this.isEqualized() ? entry.equalizedQor : entry.qor,
      isWaiting: isWaiting(entry),
      isSelected: sameId(entry.id, this.selectedAssessment()?.id),
    })),
  );

  /** Opens an entry's details, or closes them if they are open. On a card, a second press doesn't close them. */
  protected toggleDetails(entry: Assessment, isSelected: boolean): void {
    if (this.isCards()) return this.selectedAssessment.set(entry);
    this.selectedAssessment.set(isSelected ? undefined : entry);
    if (!isSelected) this.edit.emit(undefined);
  }
}
