import { Component, computed, DestroyRef, inject, input } from '@angular/core';
import { TranslationService } from '#core/language/translation.service';
import { faultsOf, type GeoAutocompleteSettings, type GeoPlace, workingSettings } from './geo-settings';
import { PlaceFieldDirective } from './place-field.directive';
import { PlaceSearchComponent } from './place-search.component';

/** How long to wait, after the field was left, for the details of a place that was chosen just before. */
const GRACE_MS = 500;

/** A place search for forms. It emits null if the member types text and leaves the field without choosing a place. */
@Component({
  selector: 'lib-hv-geo-autocomplete',
  imports: [PlaceSearchComponent],
  template: `
    @if (!isSettingsError()) {
      <lib-place-search
        [widget]="this"
        [settings]="settings()"
        [texts]="texts()"
        [boxClass]="overrideCustomAutocompleteInputCss() ?? 'custom-autocomplete__input'"
        [hasPlace]="!!current()"
        [disabled]="disabled()"
        (typed)="onTyping($event)"
        (found)="take($event)"
        (left)="onLeaving()"
      />
    }
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
  `,
})
export class HvGeoAutocompleteComponent extends PlaceFieldDirective {
  /**
   * The settings for the search. When the form sets a place, also set the field's text through `inputString`: the text
   * doesn't follow the place.
   */
  readonly userSettings = input<GeoAutocompleteSettings | null>();
  readonly currentLocationText = input<string>();
  readonly locationsText = input<string>();
  readonly recentSearchesText = input<string>();
  readonly overrideCustomAutocompleteInputCss = input<string>();

  private readonly translation = inject(TranslationService);
  private readonly ownDefaults: GeoAutocompleteSettings = {
    inputPlaceholderText: 'lib.hvGeoAutoComplete.enterAreaName',
    recentStorageName: this.message('recentSearches'),
  };
  private changesInComplete = false;
  private grace?: ReturnType<typeof setTimeout>;

  protected readonly settings = computed(() => workingSettings(this.ownDefaults, this.userSettings()));
  protected readonly isSettingsError = computed(() => faultsOf(this.settings()).length > 0);
  protected readonly texts = computed(() => ({
    placeholder: this.translation.instant(this.settings().inputPlaceholderText),
    currentLocation: this.currentLocationText() ?? this.message('currentLocation'),
    locations: this.locationsText() ?? this.message('locations'),
    recentSearches: this.recentSearchesText() ?? this.message('recentSearches'),
    noPosition: this.message('failedToGetLocation'),
  }));

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => clearTimeout(this.grace));
  }

  protected onTyping(text: string): void {
    this.changesInComplete = true;
    if (!text && this.current()) this.take(null);
  }

  protected take(place: GeoPlace | null): void {
    this.changesInComplete = false;
    this.report(this.settings().resOnSearchButtonClickOnly ? null : place);
  }

  protected onLeaving(): void {
    clearTimeout(this.grace);
    this.grace = setTimeout(() => this.changesInComplete && this.take(null), GRACE_MS);
  }

  private message(name: string): string {
    return this.translation.instant(`lib.hvGeoAutoComplete.${name}`);
  }
}
