import { afterNextRender, Component, computed, inject, input, output, signal, viewChild } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { catchError, map, of } from 'rxjs';
import { TranslationService } from '#core/language/translation.service';
import { formatShortPlaceLabel } from '#core/position/place-labels';
import { UserProfileService } from '#core/profile/user-profile.service';
import { FieldDirective } from '#library/field/field.directive';
import { type GeoPlace, workingSettings } from '#library/geo-autocomplete/geo-settings';
import { PlaceSearchComponent } from '#library/geo-autocomplete/place-search.component';
import type { ChosenPlace } from './completion-draft';

/** The field for a session's place. Its placeholder is the stored location, which stays if the field is left empty. */
@Component({
  selector: 'app-session-place',
  imports: [PlaceSearchComponent],
  template: `
    <lib-place-search
      [widget]="this"
      [settings]="settings"
      [texts]="texts()"
      [nameOf]="shortName"
      [hasPlace]="!!chosen()"
      (typed)="onTyping($event)"
      (found)="take($event)"
      (left)="showChosen()"
    />
  `,
})
export class SessionPlaceComponent extends FieldDirective {
  /** "HOME", "CURRENT" or the name of a place. */
  readonly location = input.required<string>();
  /** Emits undefined if the member has emptied the field again. */
  readonly placeChange = output<ChosenPlace | undefined>();

  private readonly account = inject(UserProfileService);
  private readonly translation = inject(TranslationService);
  private readonly search = viewChild.required(PlaceSearchComponent);
  private readonly stored = computed(() => this.location().toUpperCase());
  private readonly storedName = rxResource({
    params: this.stored,
    stream: ({ params: stored }) => (stored === 'HOME' ? this.home() : of(stored === 'CURRENT' ? '' : this.location())),
  });

  protected readonly settings = workingSettings({ showSearchButton: false, geoTypes: ['(regions)', '(cities)'] });
  protected readonly shortName = formatShortPlaceLabel;
  protected readonly chosen = signal<ChosenPlace | undefined>(undefined);
  protected readonly texts = computed(() => {
    const text = (name: string) => this.translation.instant(`lib.hvGeoAutoComplete.${name}`);
    return {
      placeholder: this.storedName.value() || this.translation.instant('manuallyComplete.chooseLocation'),
      currentLocation: text('currentLocation'),
      locations: text('locations'),
      recentSearches: text('recentSearches'),
      noPosition: text('failedToGetLocation'),
    };
  });

  constructor() {
    super();
    afterNextRender(() => this.stored() === 'CURRENT' && void this.search().takeCurrentLocation());
  }

  protected onTyping(text: string): void {
    if (!text && this.chosen()) this.choose(undefined);
  }

  protected take({ description, geometry }: GeoPlace): void {
    this.choose({ name: description, point: geometry.location });
  }

  /** Shows the chosen place again. Text that was typed without choosing a place isn't saved. */
  protected showChosen(): void {
    this.search().locationInput.set(this.chosen()?.name ?? '');
  }

  private choose(place: ChosenPlace | undefined): void {
    this.chosen.set(place);
    this.placeChange.emit(place);
  }

  private home() {
    return this.account.subscription().pipe(
      map((record) => {
        const { city, state, countryName } = record?.accountAddress ?? {};
        return [city, state || countryName].filter(Boolean).join(', ');
      }),
      catchError((failure: unknown) => {
        console.warn('The account address could not be read', failure);
        return of('');
      }),
    );
  }
}
