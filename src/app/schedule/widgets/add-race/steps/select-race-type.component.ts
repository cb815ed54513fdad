import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RaceDistanceId, type RaceType } from '#core/constants/races';
import { IconComponent } from '#core/icons/icon.component';
import { CardButtonComponent } from '#library/cards/card-button.component';
import { disciplineIconOf } from '../../../session-rules';
import { AddRaceStepBase } from './add-race-step';

const card = (raceType: RaceType, name: string, raceDistanceId: number | null, ...disciplines: string[]) => ({
  choice: { raceType, raceDistanceId },
  title: `lib.addRace.selectRaceType.${name}`,
  desc: `lib.addRace.selectRaceType.${name}Description`,
  discs: disciplines.map((sessionType) => ({ colour: sessionType, icon: disciplineIconOf({ sessionType }) })),
});

const CARDS = [
  card('tri', 'triathlon', null, 'swim', 'bike', 'run'),
  card('run', 'running', null, 'run'),
  card('duathlon', 'duathlon', RaceDistanceId.DUATHLON, 'bike', 'run'),
  card('bike', 'cycling', RaceDistanceId.CUSTOM_BIKE, 'bike'),
  card('aquathlon', 'aquathlon', RaceDistanceId.AQUATHLON, 'swim', 'run'),
  card('aquabike', 'aquabike', RaceDistanceId.AQUABIKE, 'swim', 'bike'),
  card('aquarun', 'aquarun', RaceDistanceId.AQUARUN, 'swim', 'run'),
];

@Component({
  selector: 'lib-select-race-type',
  imports: [CardButtonComponent, IconComponent, TranslatePipe],
  template: `
    @for (card of cards; track card.title) {
      <lib-card-button
        [config]="{ title: card.title, desc: card.desc, isSelected: state().raceType === card.choice.raceType }"
        (handleCardClick)="change(card.choice)"
      >
        <span class="legs">
          @for (disc of card.discs; track disc.colour) {
            <span class="disc" [class]="disc.colour"><svg [appIcon]="disc.icon" /></span>
          }
        </span>
      </lib-card-button>
    }
    <footer>
      <button type="button" class="btn btn-primary" [disabled]="!state().raceType" (click)="next()">
        {{ 'action.continue' | translate }}
      </button>
    </footer>
  `,
  styleUrl: './step.css',
  styles: `
    .legs {
      display: flex;
      flex: none;
      justify-content: center;
      width: 88px;
    }
    .disc {
      box-shadow: 0 0 0 2px var(--surface);
    }
    .disc + .disc {
      margin-left: calc(-1 * var(--s1));
    }
  `,
})
export class SelectRaceTypeComponent extends AddRaceStepBase {
  protected readonly cards = CARDS;
}
