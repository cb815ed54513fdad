/*
 * Shows card buttons and a choice block that write to the same signal, so a choice in one group
 * replaces the choice in the other. A card button is marked as selected when the signal equals its
 * title.
 */
import { Component, signal } from '@angular/core';
import { CardButtonComponent } from '../../cards/card-button.component';
import { CardChoiceBlockComponent, type CardChoiceItem } from '../../cards/card-choice-block.component';
import { type CardIcon, IconType } from '../../cards/card-icon';

const icon = (pathOrClass: string): CardIcon => ({ type: IconType.NUCLEO, pathOrClass });

@Component({
  selector: 'lib-cards-section',
  imports: [CardButtonComponent, CardChoiceBlockComponent],
  template: `
    @for (race of races; track race.title) {
      <lib-card-button
        [config]="{ ...race, isSelected: chosen() === race.title }"
        (handleCardClick)="chosen.set(race.title)"
      />
    }
    <lib-card-choice-block layoutCSSClass="halves" [items]="methods" (onCardChoiceBlockClick)="chosen.set($event)" />
    <p class="label">Chosen: {{ chosen() }}</p>
  `,
  host: { class: 'stack' },
})
export class CardsSection {
  /**
   * Starts as the title of a race, so one card is selected at first. Any value that isn't a race
   * title leaves the race cards unselected.
   */
  protected readonly chosen = signal('A Race');
  /**
   * The title is the track key and also the value stored on a click, so it must be unique. The
   * last two races compare a disabled card with a hint and one without.
   */
  protected readonly races = [
    { title: 'A Race', desc: 'The season builds up to this one', icon: icon('trophy') },
    { title: 'B Race', desc: 'Reported a moment later', icon: icon('race'), isDelay: true },
    {
      title: 'C Race',
      desc: 'Disabled, and says why',
      icon: icon('run'),
      disabledState: { disabled: true, hintTitle: 'Too close', hint: 'Your <b>A race</b> is in the same week.' },
    },
    { title: 'Relay', desc: 'Disabled', disabledState: { disabled: true } },
  ];
  protected readonly methods: CardChoiceItem<string>[] = [
    { key: 'Calculate', title: 'Calculate', description: 'From a recent assessment', images: [icon('calculator')] },
    { key: 'Enter', title: 'Enter', description: 'A threshold you know', images: [icon('pencil'), icon('stopwatch')] },
  ];
}
