import { computed, Directive, inject, input, linkedSignal, output } from '@angular/core';
import { type MonoTypeOperatorFunction, tap } from 'rxjs';
import type { DistanceUnit } from '#core/constants/units';
import { MessagesService } from '#core/dialogs/messages.service';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { injectDatePattern } from '#core/time/member-date';
import { RacesService } from '../../../races.service';
import type { AddRaceWizardState } from '../add-race-state';

/** Base class of the wizard's steps. Each step starts from the given state, and emits a changed copy of it. */
@Directive()
export abstract class AddRaceStepBase {
  protected readonly racesService = inject(RacesService);
  protected readonly messages = inject(MessagesService);
  protected readonly translate = inject(TranslationService);
  protected readonly member = inject(LocalstorageService);

  readonly wizardStepState = input.required<AddRaceWizardState>();
  readonly onNext = output<AddRaceWizardState>();

  protected readonly state = linkedSignal(this.wizardStepState);
  protected readonly isStandard = computed(() => this.member.athlete().measurementSystem === 'standard');
  protected readonly preferredUnit = computed<DistanceUnit>(() => (this.isStandard() ? 'MILES' : 'KILOMETERS'));
  protected readonly dateFormat = injectDatePattern();

  protected change(changes: Partial<AddRaceWizardState>): void {
    this.state.update((state) => ({ ...state, ...changes }));
  }

  protected next(changes: Partial<AddRaceWizardState> = {}): void {
    this.onNext.emit({ ...this.state(), ...changes });
  }

  protected reportingFailure<Answer>(): MonoTypeOperatorFunction<Answer> {
    const message = () => this.translate.instant('lib.confirmationModalV2.defaultTechnicalIssueTitle');
    return tap({ error: () => this.messages.defaultErrorModalMessage(message()) });
  }
}
