import { Component, computed, DestroyRef, inject, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MessagesService } from '#core/dialogs/messages.service';
import type { Place, PlacePrediction } from '#core/position/place.records';
import type { FieldDirective } from '../field/field.directive';
import { COMBOBOX_PARTS } from '../popup/combobox-parts';
import { OptionListComponent, type OptionRow } from '../popup/option-list.component';
import { AutoCompleteSearchService } from './auto-complete-search.service';
import type { GeoPlace, GeoSettings } from './geo-settings';
import { placeSource } from './place-source';

export interface PlaceSearchTexts {
  placeholder: string;
  currentLocation: string;
  locations: string;
  recentSearches: string;
  noPosition: string;
}

interface PlaceRow extends OptionRow {
  choose(): void;
}

/** The text field and the list that the place widgets share. Projected content replaces the pin icon. */
@Component({
  selector: 'lib-place-search',
  imports: [COMBOBOX_PARTS, TranslatePipe],
  host: { class: 'dropdown' },
  template: `
    <label #box class="input" [class]="boxClass()">
      <input
        #field
        type="text"
        name="search"
        autocomplete="off"
        spellcheck="false"
        aria-autocomplete="list"
        [libFieldControl]="widget()"
        [fallbackName]="texts().placeholder"
        [libCombobox]="list()"
        [placeholder]="texts().placeholder"
        [disabled]="disabled()"
        [value]="locationInput()"
        (listWanted)="offer()"
        (click)="onClick(field)"
        (input)="onTyping(field.value)"
        (blur)="close(); left.emit()"
      />
      @if (gettingCurrentLocationFlag()) {
        <span class="spinner" role="status" [attr.aria-label]="'dialog.pleaseWait' | translate"></span>
      } @else {
        <ng-content><svg appIcon="map-pin" [class.muted]="!hasPlace()" /></ng-content>
      }
    </label>
    <ng-template [libPopup]="box" [open]="showsList()" (openChange)="close()">
      <lib-option-list
        class="menu"
        [attr.aria-label]="texts().locations"
        [rows]="rows()"
        [firstIndex]="currentLocationRow().length"
        (pick)="rows()[$event]!.choose()"
      />
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
    }
    input {
      text-overflow: ellipsis;
    }
    .spinner {
      margin: 3px;
    }
  `,
})
export class PlaceSearchComponent {
  readonly widget = input.required<FieldDirective>();
  readonly settings = input.required<GeoSettings>();
  readonly texts = input.required<PlaceSearchTexts>();
  readonly boxClass = input('');
  readonly hasPlace = input(false);
  readonly disabled = input(false);
  /** Returns a short name for a place, shown in the field and the recent searches instead of the full address. */
  readonly nameOf = input<(place: Place) => string>();
  readonly typed = output<string>();
  readonly found = output<GeoPlace>();
  readonly left = output();

  private readonly search = inject(AutoCompleteSearchService);
  private readonly messages = inject(MessagesService);
  private readonly source = computed(() => placeSource(this.search, this.settings()));
  private readonly dropdownOpen = signal(false);
  /** The suggestions for the typed text. Null while the recent searches are listed instead. */
  private readonly suggestions = signal<PlacePrediction[] | null>(null);
  /** The number of the latest request of each kind. Answers to earlier requests are ignored. */
  private readonly latest = { suggestions: 0, place: 0 };
  private readonly isAsking = signal(false);
  /** How many chosen places are being looked up. */
  private readonly lookups = signal(0);

  readonly locationInput = linkedSignal({ source: this.settings, computation: ({ inputString }) => inputString });
  protected readonly list = viewChild(OptionListComponent);
  protected readonly gettingCurrentLocationFlag = signal(false);
  protected readonly currentLocationRow = computed((): PlaceRow[] => {
    const { showCurrentLocation, currentLocIconUrl: image } = this.settings();
    const choose = () => this.take(() => this.placeOfDevice());
    const row: PlaceRow = { text: this.texts().currentLocation, icon: 'current-location', image, choose };
    return showCurrentLocation && !this.search.isElsewhere() ? [row] : [];
  });
  protected readonly rows = computed(() => [...this.currentLocationRow(), ...this.placeRows()]);
  protected readonly showsList = computed(() => this.dropdownOpen() && this.rows().length > 0);
  /** Whether places are being listed or loaded, so that it is too early to report a missing place. */
  readonly isSearching = computed(() => this.isAsking() || this.showsList() || this.lookups() > 0);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.latest.place++);
  }

  /** Chooses the device's position, as if the member had done so. If the position is unknown, no message appears. */
  takeCurrentLocation(): Promise<void> {
    return this.take(() => this.placeOfDevice({ quietly: true }));
  }

  protected onClick(field: HTMLInputElement): void {
    if (this.dropdownOpen()) return;
    field.select();
    void this.offer();
  }

  protected onTyping(text: string): void {
    this.latest.place++;
    this.locationInput.set(text);
    this.typed.emit(text);
    void this.offer();
  }

  protected async offer(): Promise<void> {
    const request = ++this.latest.suggestions;
    const text = this.locationInput();
    this.isAsking.set(!!text);
    const suggestions = text ? (await this.source().suggest(text)) || [] : null;
    if (request !== this.latest.suggestions) return;
    this.isAsking.set(false);
    this.suggestions.set(suggestions);
    this.dropdownOpen.set(!!text || this.settings().showRecentSearch);
  }

  protected close(): void {
    this.latest.suggestions++;
    this.isAsking.set(false);
    this.dropdownOpen.set(false);
  }

  private placeRows(): PlaceRow[] {
    const { recentStorageName, locationIconUrl: image } = this.settings();
    const suggestions = this.suggestions();
    const rows: PlaceRow[] =
      suggestions?.map(({ place_id, description, structured_formatting: parts }) => ({
        text: parts?.main_text ?? description,
        detail: parts?.secondary_text,
        choose: () => this.take(() => this.source().details(place_id)),
      })) ??
      this.search
        .getRecentList(recentStorageName)
        .map((place) => ({ text: place.description, choose: () => this.take(() => place) }));
    const heading = suggestions ? this.texts().locations : this.texts().recentSearches;
    return rows.map((row, index) => ({ ...row, icon: 'map-pin', image, heading: index ? undefined : heading }));
  }

  private async placeOfDevice({ quietly = false } = {}): Promise<Place | false> {
    this.gettingCurrentLocationFlag.set(true);
    const request = this.latest.place;
    const position = await this.search.getGeoCurrentLocation();
    if (!position && !quietly && request === this.latest.place)
      this.messages.defaultErrorModalMessage(this.texts().noPosition);
    const place = position && (await this.source().placeAt(position));
    this.gettingCurrentLocationFlag.set(false);
    return place;
  }

  private async take(find: () => Promise<Place | false> | Place): Promise<void> {
    this.close();
    const request = ++this.latest.place;
    this.lookups.update((count) => count + 1);
    const found: (Place & Partial<GeoPlace>) | false = await Promise.resolve(find()).finally(() =>
      this.lookups.update((count) => count - 1),
    );
    if (!found || request !== this.latest.place) return;

    const name = this.nameOf()?.(found);
    const description = name || found.description || found.formatted_address;
    const place: GeoPlace = { ...found, ...(name && { formatted_address: name }), description, active: false };
    const { showRecentSearch, recentStorageName, noOfRecentSearchSave } = this.settings();
    if (showRecentSearch) this.search.addRecentList(recentStorageName, place, noOfRecentSearchSave);
    this.locationInput.set(place.description);
    this.found.emit(place);
  }
}
