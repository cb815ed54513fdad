import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MessagesService } from '#core/dialogs/messages.service';
import { IconComponent } from '#core/icons/icon.component';
import { faultsOf, type GeoAutocompleteSettings, type GeoPlace, workingSettings } from './geo-settings';
import { PlaceFieldDirective } from './place-field.directive';
import { PlaceSearchComponent } from './place-search.component';

/** A place search that emits the chosen place through `onChangeLocation`. The parent component provides its texts. */
@Component({
  selector: 'lib-global-geo-autocomplete',
  imports: [IconComponent, PlaceSearchComponent, TranslatePipe],
  template: `
    @for (fault of faults(); track fault) {
      <p class="notice is-error">{{ fault | translate }}</p>
    } @empty {
      <lib-place-search
        [widget]="this"
        [settings]="settings()"
        [texts]="texts()"
        [boxClass]="overrideCustomAutocompleteInputCss() ?? 'custom-autocomplete__input'"
        [hasPlace]="!!userSelectedOption()"
        [disabled]="disabled()"
        (typed)="onTyping($event)"
        (found)="take($event)"
      />
      @if (settings().showSearchButton) {
        <button
          type="button"
          class="btn btn-default"
          [attr.aria-label]="'action.search' | translate"
          [disabled]="disabled()"
          (click)="reportAgain()"
        >
          @if (settings().searchIconUrl; as image) {
            <img class="icon" alt="" [src]="image" />
          } @else {
            <svg appIcon="search" />
          }
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--s2);
    }
    lib-place-search {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class GlobalGeoAutocompleteComponent extends PlaceFieldDirective {
  readonly userSettings = input<GeoAutocompleteSettings | null>();
  readonly currentLocationText = input('Use Current Location');
  readonly locationsText = input('Locations');
  readonly recentSearchesText = input('');
  readonly overrideCustomAutocompleteInputCss = input<string>();
  /** Emits null when the member has emptied the field. */
  readonly onChangeLocation = output<GeoPlace | null>();

  private readonly messages = inject(MessagesService);

  protected readonly userSelectedOption = linkedSignal(() => {
    const value = this.value();
    return typeof value === 'object' ? value : null;
  });
  protected readonly settings = computed(() => workingSettings(this.userSettings()));
  protected readonly faults = computed(() => faultsOf(this.settings()));
  protected readonly texts = computed(() => ({
    placeholder: this.settings().inputPlaceholderText,
    currentLocation: this.currentLocationText(),
    locations: this.locationsText(),
    recentSearches: this.recentSearchesText(),
    noPosition: 'Failed to get geo location',
  }));

  protected override report(place: GeoPlace | null): void {
    super.report(place);
    this.onChangeLocation.emit(place);
  }

  protected onTyping(text: string): void {
    // Emptying the field removes a chosen place, and also one that the parent component has set through `inputString`.
    if (text || !(this.userSelectedOption() ?? this.settings().inputString)) return;
    this.userSelectedOption.set(null);
    this.report(null);
  }

  protected take(place: GeoPlace): void {
    this.userSelectedOption.set(place);
    if (!this.settings().resOnSearchButtonClickOnly) this.report(place);
  }

  protected reportAgain(): void {
    const place = this.userSelectedOption();
    if (place) this.report(place);
    else this.messages.defaultErrorModalMessage('No user input');
  }
}
