import { Component, computed, linkedSignal, output } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map, of } from 'rxjs';
import { answerOf } from '#core/http/answer-of';
import { readDay } from '#core/time/days';
import { SearchDropdownComponent } from '#library/dropdown/search-dropdown.component';
import type { RaceInstance } from '../../../add-race.records';
import type { AddRaceWizardState } from '../add-race-state';
import { AddRaceStepBase } from './add-race-step';

/** The step that offers the listed races of the chosen distance, except those that the member has already added. */
@Component({
  selector: 'lib-select-race',
  imports: [SearchDropdownComponent, TranslatePipe],
  template: `
    <lib-search-dropdown
      defaultLabel="lib.addRace.selectRace"
      [dropDownOptions]="options()"
      [loading]="listed.isLoading()"
      [dropDownValue]="chosenId()"
      (dropDownValueChange)="chosenId.set($event)"
    />
    <footer>
      @let race = chosen();
      <button type="button" class="btn btn-primary" [disabled]="!race" (click)="race && take(race)">
        {{ 'action.continue' | translate }}
      </button>
      <button type="button" class="btn" (click)="leaveList()">{{ 'lib.addRace.myRaceIsNotListed' | translate }}</button>
    </footer>
  `,
  styleUrl: './step.css',
})
export class SelectRaceComponent extends AddRaceStepBase {
  readonly notListed = output<AddRaceWizardState>();

  protected readonly listed = rxResource({
    params: this.wizardStepState,
    stream: ({ params: { isListedRace, listedRacesResponse, memberId, raceDistanceId } }) =>
      isListedRace && listedRacesResponse?.length
        ? of(listedRacesResponse)
        : this.racesService.getRacesInstances(memberId, raceDistanceId).pipe(
            map((page) => (page?.result ?? []).filter(({ racePlanId }) => !racePlanId)),
            this.reportingFailure(),
          ),
  });
  private readonly races = answerOf(this.listed);

  protected readonly options = computed(() =>
    (this.races() ?? []).map(({ name, raceInstanceId }) => ({ text: name, value: String(raceInstanceId) })),
  );
  protected readonly chosenId = linkedSignal(() => String(this.wizardStepState().instanceId ?? ''));
  protected readonly chosen = computed(() =>
    this.races()?.find(({ raceInstanceId }) => String(raceInstanceId) === this.chosenId()),
  );

  protected take({ raceInstanceId, name, date, location }: RaceInstance): void {
    this.next({
      isListedRace: true,
      listedRacesResponse: this.races(),
      instanceId: Number(raceInstanceId),
      raceName: name,
      raceDate: readDay(date) ?? undefined,
      location,
    });
  }

  protected leaveList(): void {
    const unset = { location: undefined, raceName: undefined, raceDate: undefined };
    this.notListed.emit({ ...this.state(), ...unset, isListedRace: false });
  }
}
