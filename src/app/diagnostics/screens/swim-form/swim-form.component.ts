import { NgTemplateOutlet, TitleCasePipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ConfirmationModalComponent } from '#core/dialogs/confirmation-modal.component';
import { DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { latestOf } from '#core/http/answer-of';
import { FreshRecord } from '#core/http/edited-record';
import { retriedResource } from '#core/http/retried-resource';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedNumberPipe } from '#core/language/localized-number.pipe';
import { TranslationService } from '#core/language/translation.service';
import { ViewportService } from '#core/platform/viewport.service';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { FooterComponent } from '#library/footer/footer.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { SwipeDirective } from '#library/swipe/swipe.directive';
import { resultFieldOf } from '../../swim-form/form-types';
import type { SwimFormType, SwimFormTypeId } from '../../swim-form/swim-form.records';
import { SwimFormService } from '../../swim-form/swim-form.service';
import { DiagnosticsTitleComponent } from '../diagnostics-title.component';
import { injectPerk } from '../perk-lock/perk';
import { PerkLockComponent } from '../perk-lock/perk-lock.component';
import { FormProgressionComponent } from './form-progression.component';
import { HorizontalProgressBarsComponent } from './horizontal-progress-bars.component';
import { InfoBlockComponent } from './info-block.component';
import { OptimizedNoteComponent } from './optimized-note.component';
import { SwimAssessmentComponent } from './swim-assessment.component';
import { SwimFormDiagnosticsComponent, type UnsavedAnswers } from './swim-form-diagnostics.component';
import { SwimFormMenuComponent } from './swim-form-menu.component';

/** Shows the member's type of swim form, and lets the member browse the other types. */
@Component({
  selector: 'app-swimform',
  imports: [
    BusyButtonComponent,
    DiagnosticsTitleComponent,
    FooterComponent,
    FormProgressionComponent,
    HorizontalProgressBarsComponent,
    IconComponent,
    InfoBlockComponent,
    LoadErrorComponent,
    LocalizedNumberPipe,
    NgTemplateOutlet,
    PerkLockComponent,
    SwimAssessmentComponent,
    SwipeDirective,
    TitleCasePipe,
    TranslatePipe,
  ],
  templateUrl: './swim-form.component.html',
  styleUrl: './swim-form.component.css',
})
export class SwimFormComponent {
  private readonly swimForms = inject(SwimFormService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly translation = inject(TranslationService);

  protected readonly isMobile = inject(ViewportService).isMobile;
  protected readonly perk = injectPerk('SWIM_FORM_ANALYSIS');
  protected readonly saving = new Saving();

  private readonly record = new FreshRecord({ read: () => this.swimForms.swimForm() });
  protected readonly swimform = this.record.stored;
  private readonly hasResult = computed(() => !!this.swimform()?.swimFormResult);
  private readonly typesRequest = retriedResource({
    params: () => (this.hasResult() ? this.translation.language() : undefined),
    stream: ({ params }) => this.swimForms.getSwimFormTypes(params),
  });
  private readonly swimFormTypes = latestOf(this.typesRequest);
  protected readonly failedRequest = computed(() => {
    if (this.record.hasFailed()) return this.record;
    return this.typesRequest.error() && this.typesRequest;
  });

  protected readonly swimFormReviewed = computed(() => isTrue(this.swimform()?.swimForm?.swimFormReviewed));
  protected readonly formMatchProgressItems = computed(() =>
    this.swimForms.fetchFormMatchProgressItems(this.swimform()?.swimFormResult),
  );
  protected readonly yardsOrMeters = computed(() => {
    const profile = this.swimform()?.profile;
    return !profile || profile.measurementSystem === 'standard' ? 'y' : 'm';
  });

  private readonly primaryId = computed(() => this.swimform()?.swimForm?.swimForm);
  /** The type to which the member has browsed. If undefined, as after new answers, the primary type is shown. */
  private readonly leafedTo = signal<SwimFormTypeId | undefined>(undefined);
  protected readonly currentSwimForm = computed(() => {
    const shownId = this.leafedTo() ?? this.primaryId();
    return this.swimFormTypes()?.find(({ typeId }) => typeId === shownId);
  });
  protected readonly isPrimary = computed(
    () => !!this.currentSwimForm() && this.currentSwimForm()?.typeId === this.primaryId(),
  );
  protected readonly matchValue = computed(() => {
    const type = this.currentSwimForm();
    return type && this.swimform()?.swimFormResult?.[resultFieldOf(type.typeId)];
  });
  private unsaved?: UnsavedAnswers;
  /** On a phone, the direction in which the card with the swim form type is sliding. Empty when it isn't. */
  protected readonly animTransition = signal<'left' | 'right' | ''>('');

  /** Shows the next type (1) or the previous one (-1). The first type follows the last. */
  protected leaf(step: 1 | -1): void {
    const types = this.swimFormTypes();
    if (!types?.length) return;
    const position = types.findIndex((type) => type === this.currentSwimForm());
    this.leafedTo.set(types.at((position + step) % types.length)?.typeId);
    if (this.isMobile()) this.animTransition.set(step > 0 ? 'left' : 'right');
  }

  protected askToMakePrimary({ typeId, name }: SwimFormType): void {
    const question = this.translation.instant('diagnotics.swimform.changePrimarySwimForm');
    const modalTitle = `${question} ${new TitleCasePipe().transform(name)}?`;
    this.dialogs
      .open(ConfirmationModalComponent, { inputs: { modalTitle } })
      .instance.confirmation.subscribe((isConfirmed) => isConfirmed && this.savePrimarySwimForm(typeId));
  }

  protected openDiagnosticQuestionsModal(): void {
    const swimForm = this.swimform()?.swimForm;
    if (!swimForm) return;
    const inputs = { swimForm, unsaved: this.unsaved };
    const { instance, hidden } = this.dialogs.open(SwimFormDiagnosticsComponent, { inputs, panelClass: 'dialog-lg' });
    hidden.subscribe(() => (this.unsaved = instance.answersToKeep()));
    instance.onClose.subscribe((isSaved) => {
      if (!isSaved) return;
      this.unsaved = undefined;
      this.leafedTo.set(undefined);
    });
  }

  protected openOptimizedNote(): void {
    this.dialogs.open(OptimizedNoteComponent);
  }

  protected toggleTopMenu(): void {
    this.dialogs
      .open(SwimFormMenuComponent, { kind: 'sheet' })
      .instance.questionnaireWanted.subscribe(() => this.openDiagnosticQuestionsModal());
  }

  private savePrimarySwimForm(typeId: SwimFormTypeId): void {
    this.saving.run(() => this.swimForms.savePrimarySwimForm(typeId), {
      failed: (text) => this.messages.defaultErrorModalMessage(text),
    });
  }
}
