import { Component, computed, DestroyRef, inject, input, output, signal, viewChild } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { GeolocationService } from '#core/position/geolocation.service';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { TextboxControlValueAccessorDirective } from '#library/field/textbox-control-value-accessor.directive';
import { workingSettings } from '#library/geo-autocomplete/geo-settings';
import { PlaceSearchComponent } from '#library/geo-autocomplete/place-search.component';
import { NO_LOCATION, type SearchedLocation, townAmong } from './home-address';

/** A search for the member's town, with a button that uses the device's position. Typing clears the chosen place. */
@Component({
  selector: 'app-location-input',
  imports: [BusyButtonComponent, IconComponent, PlaceSearchComponent],
  template: `
    <lib-place-search
      [widget]="this"
      [settings]="settings()"
      [texts]="texts()"
      (typed)="report({ text: $event, place: null })"
      (found)="take({ text: $event.description, place: $event })"
    >
      <button
        type="button"
        class="btn btn-icon"
        [attr.aria-label]="texts().currentLocation"
        [libBusy]="isLocating()"
        (click)="choosePosition()"
      >
        <svg appIcon="map-pin" />
      </button>
    </lib-place-search>
  `,
})
export class LocationInputComponent extends TextboxControlValueAccessorDirective<SearchedLocation> {
  readonly placeholder = input.required<string>();
  /** Emits when the member has chosen a place or the device's position. */
  readonly placeChange = output<SearchedLocation>();

  private readonly geolocation = inject(GeolocationService);
  private readonly translation = inject(TranslationService);
  private readonly field = inject(DestroyRef);

  private readonly search = viewChild(PlaceSearchComponent);
  readonly isSearching = computed(() => !!this.search()?.isSearching());
  protected readonly isLocating = signal(false);
  protected readonly settings = computed(() =>
    workingSettings({ inputString: this.current()?.text, showRecentSearch: false, showCurrentLocation: false }),
  );
  protected readonly texts = computed(() => ({
    placeholder: this.placeholder(),
    currentLocation: this.translation.instant('lib.hvGeoAutoComplete.currentLocation'),
    locations: this.translation.instant('lib.hvGeoAutoComplete.locations'),
    recentSearches: '',
    noPosition: '',
  }));

  /**
   * Fills in the town where the device is, and returns it. Empties the field if no town is found. Doesn't overwrite
   * what the member enters meanwhile.
   */
  async setCurrentLocation(): Promise<SearchedLocation> {
    const before = this.current();
    this.isLocating.set(true);
    const location = await this.townOfDevice().catch(() => NO_LOCATION);
    this.isLocating.set(false);
    if (this.field.destroyed || this.current() !== before) return NO_LOCATION;
    this.report(location);
    return location;
  }

  protected async choosePosition(): Promise<void> {
    const location = await this.setCurrentLocation();
    if (location.place) this.placeChange.emit(location);
  }

  protected take(location: SearchedLocation): void {
    this.report(location);
    if (location.place) this.placeChange.emit(location);
  }

  private async townOfDevice(): Promise<SearchedLocation> {
    const coords = (await this.geolocation.getCurrentPosition())?.coords;
    return coords ? townAmong(await this.geolocation.geocode(coords.latitude, coords.longitude)) : NO_LOCATION;
  }
}
