import {
  afterRenderEffect,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { keepWrittenTexts } from '#core/dialogs/keep-written-texts';
import { isTrue } from '#core/flag';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { LocalstorageService } from '#core/session/localstorage.service';
import { readDay } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import { FORM_PARTS } from '#library/field/form-parts';
import type { AccountAddress, AssessedDiscipline, Assessment } from '../../assessment.records';
import { bikeNameOf } from '../../entry-rules';
import { ThresholdHistoryService } from '../../threshold-history.service';
import { conditionFacts, type Fact, FactsComponent, indoorFact, minutesOf } from '../facts.component';
import { placeTextOf, valueFacts } from './entry-facts';

/** The details of an entry: where, when and how it was made, and the athlete's notes. */
@Component({
  selector: 'lib-threshold-history-view',
  imports: [FactsComponent, FORM_PARTS, IconComponent, TranslatePipe],
  templateUrl: './threshold-history-view.component.html',
  styles: `
    :host {
      min-width: 0;
      text-align: left;
    }
    .notes {
      flex: 1 1 16em;
      overflow-wrap: anywhere;
      white-space: pre-line;
    }
    .origin {
      text-align: center;
    }
    .form {
      gap: var(--s2);
    }
    .form > .row {
      justify-content: flex-end;
    }
    .form > .row > .btn-default {
      background: var(--surface);
    }
    @media (hover: hover) {
      .form > .row > .btn-default:hover {
        background: var(--line-strong);
      }
    }
  `,
  host: { class: 'entry-details' },
})
export class ThresholdHistoryViewComponent {
  readonly threshold = input.required<Assessment>();
  readonly selectedDiscipline = input.required<AssessedDiscipline>();
  readonly measurementSystem = input.required<MeasurementSystem>();
  readonly accountAddress = input<AccountAddress>();
  readonly updateFtp = input(false);
  /** Emits the entry with its new notes. */
  readonly notesSaved = output<Assessment>();
  readonly onError = output<unknown>();

  private readonly thresholdHistoryService = inject(ThresholdHistoryService);
  private readonly athlete = inject(LocalstorageService).athlete;
  private readonly editor = viewChild<ElementRef<HTMLElement>>('editor');

  protected readonly notes = computed(() => this.threshold().comments ?? '');
  protected readonly isNotesOpened = linkedSignal<string, boolean>({
    source: this.notes,
    computation: (notes, before) => before?.value ?? !!notes,
  });
  protected readonly isEditMode = signal(false);
  protected readonly form = form(signal({ notes: '' }));
  protected readonly saving = new Saving();

  protected readonly day = computed(() => formatDate(readDay(this.threshold().assessmentDate), 'M/D/YY'));
  protected readonly sections = computed((): Fact[][] => {
    const entry = this.threshold();
    const system = this.measurementSystem();
    return [
      [
        { icon: 'map-pin', text: placeTextOf(entry, this.accountAddress()) },
        indoorFact(isTrue(entry.indoor), minutesOf(entry.trainAssessTime)),
      ],
      conditionFacts(entry, system),
      valueFacts(entry, this.selectedDiscipline(), system, bikeNameOf(this.athlete(), entry.bikeId)),
    ];
  });

  constructor() {
    afterRenderEffect(() => this.editor()?.nativeElement.focus());
    keepWrittenTexts(this.isEditMode, this.saving.pending, () => this.isEditMode.set(false));
  }

  protected editNotes(): void {
    this.form().reset({ notes: this.notes() });
    this.isEditMode.set(true);
  }

  protected save(): void {
    const entry = this.threshold();
    const comments = this.form.notes().value();
    const sent = comments.replace(/\r?\n/g, '\\n');
    this.saving.run(
      () => this.thresholdHistoryService.saveAssessmentNotes(this.selectedDiscipline(), entry.id!, sent),
      {
        done: () => {
          // Keep editing if the notes were changed during the save: those changes aren't stored.
          this.isEditMode.set(this.form.notes().value() !== comments);
          this.notesSaved.emit({ ...entry, comments });
        },
        failed: (_text, cause) => this.onError.emit(cause),
      },
    );
  }
}
