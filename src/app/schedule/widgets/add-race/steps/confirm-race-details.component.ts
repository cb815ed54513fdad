import { Component, computed, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { tap } from 'rxjs';
import { AddRaceStatus } from '#core/constants/app-constants';
import { RaceTypeNames } from '#core/constants/races';
import { failureText } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { formatDate } from '#core/time/format-date';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { addRaceRequestOf, isOwnBRaceOnMonday, scheduledPriorityOf } from '../add-race-state';
import { AddRaceStepBase } from './add-race-step';

/** The last step of the wizard: shows a summary of the race, and adds the race. */
@Component({
  selector: 'lib-confirm-race-details',
  imports: [BusyButtonComponent, IconComponent, TranslatePipe],
  template: `
    <dl>
      @for (row of rows(); track row[0]) {
        <dt class="small muted">{{ row[0] | translate }}</dt>
        <dd>{{ row[1] }}</dd>
      }
    </dl>
    <footer>
      <button type="button" class="btn btn-default" [disabled]="saving.pending()" (click)="startOver.emit()">
        <svg appIcon="arrow-left" />{{ 'lib.addRace.confirmRace.startOver' | translate }}
      </button>
      <button type="button" class="btn btn-primary" [libBusy]="saving.pending()" (click)="addRace()">
        {{ 'lib.addRace.confirmRace.addRace' | translate }}
      </button>
    </footer>
  `,
  styleUrl: './step.css',
  styles: `
    dd {
      margin: 0 0 var(--s3);
      font: var(--type-strong);
      overflow-wrap: anywhere;
    }
    :host > footer {
      grid-template-columns: 1fr 1fr;
    }
  `,
})
export class ConfirmRaceDetailsComponent extends AddRaceStepBase {
  readonly startOver = output();

  protected readonly saving = new Saving();

  protected readonly rows = computed(() => {
    const race = this.state();
    const ownPlace = [race.city, race.state, race.country].filter(Boolean).join(', ');
    const letter = scheduledPriorityOf(race);
    const priority = letter
      ? `${this.translate.instant('lib.addRace.confirmRace.schedulePriority')} ${letter}`
      : this.translate.instant('lib.addRace.priority.simOnly');
    return Object.entries({
      'lib.raceForm.raceType': this.member.isKorvid() && race.raceType ? RaceTypeNames[race.raceType] : undefined,
      'lib.raceForm.raceDistance': race.raceDistanceName,
      'lib.addRace.confirmRace.raceName': race.raceName ?? '',
      'lib.addRace.confirmRace.location': race.isListedRace ? (race.location ?? '') : ownPlace,
      'lib.addRace.confirmRace.date': formatDate(race.raceDate, this.dateFormat()),
      'lib.addRace.confirmRace.racePriority': priority,
    }).filter(([, value]) => value !== undefined);
  });

  protected addRace(): void {
    if (isOwnBRaceOnMonday(this.state())) {
      this.messages.defaultErrorModalMessage(this.translate.instant('lib.raceForm.bRacesCannotBeaddedOnMonday'));
      return;
    }
    this.saving.run(() => this.send(), {
      failed: (_, cause) => {
        const title = this.translate.instant('lib.confirmationModalV2.defaultTechnicalIssueTitle');
        const text = failureText(cause, this.translate.instant('lib.addRace.genericError'));
        this.messages.defaultErrorModalMessage(text, title);
        this.startOver.emit();
      },
      isQuiet: true,
    });
  }

  private send() {
    const races = this.racesService;
    races.setAddRaceState({ status: AddRaceStatus.SUBMITTED });
    return races.addNewRace(addRaceRequestOf(this.state()), this.state().raceName).pipe(
      tap({
        next: (added) => races.setAddRaceState({ status: AddRaceStatus.COMPLETED, racePlanId: added?.id }),
        error: () => races.setAddRaceState({ status: AddRaceStatus.CLOSE }),
      }),
    );
  }
}
