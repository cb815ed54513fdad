import { Component, signal } from '@angular/core';
import type { GeoAutocompleteSettings, GeoPlace } from '../../geo-autocomplete/geo-settings';
import { GlobalGeoAutocompleteComponent } from '../../geo-autocomplete/global-geo-autocomplete.component';
import { HvGeoAutocompleteComponent } from '../../geo-autocomplete/hv-geo-autocomplete.component';

@Component({
  selector: 'lib-places-section',
  imports: [GlobalGeoAutocompleteComponent, HvGeoAutocompleteComponent],
  template: `
    <lib-hv-geo-autocomplete ariaLabel="Place" [userSettings]="towns" (valueChange)="place.set($event)" />
    <lib-hv-geo-autocomplete ariaLabel="Invalid town" [isValid]="false" />
    <lib-global-geo-autocomplete recentSearchesText="Recent Searches" (onChangeLocation)="place.set($event)" />
    <lib-global-geo-autocomplete [userSettings]="{ geoRadius: 500 }" />
    <output class="label">Reported: {{ place()?.description ?? 'nothing' }}</output>
  `,
  host: { class: 'stack' },
})
export class PlacesSection {
  protected readonly towns: GeoAutocompleteSettings = { geoTypes: ['(regions)', '(cities)'] };
  protected readonly place = signal<GeoPlace | null>(null);
}
