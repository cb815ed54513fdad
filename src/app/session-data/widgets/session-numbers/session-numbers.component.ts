import { Component, computed, inject } from '@angular/core';
import { isTrue } from '#core/flag';
import { IconComponent } from '#core/icons/icon.component';
import { GeolocationService, type PositionFailure } from '#core/position/geolocation.service';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';

import { isStandard } from '#schedule/weather';
import { fixedOf, formatElevation, numberOf } from '../../measures';
import { ReadingComponent } from '../reading.component';
import { currentBikeOf, getWeatherIcon } from './number-rules';
import { SessionNumbersDirective } from './session-numbers.directive';
import { UlvLabelComponent } from './ulv-label.component';
import { ZoneSharesComponent } from './zone-shares.component';

const PLACES = [
  { value: 'HOME', text: 'Home' },
  { value: 'CURRENT', text: 'Current' },
];
const PERMISSION_DENIED = 1;
const NO_ACCESS =
  'It looks like you have location access turned off for Korvid. <br>In order for us to best optimize your workout based on your current location we need access to your location to get your Temperature, Humidity, and Elevation. <br>Please enable/allow location access for the app to get the most accurate data';

/** The key numbers of a session in the plan, completed or not. */
@Component({
  selector: 'app-session-numbers',
  imports: [
    CustomTooltipDirective,
    DropdownMenuComponent,
    IconComponent,
    ReadingComponent,
    UlvLabelComponent,
    ZoneSharesComponent,
  ],
  templateUrl: './session-numbers.component.html',
  styleUrl: './session-numbers.css',
  styles: `
    .environment dd {
      font: var(--type-small);
      letter-spacing: 0;
    }
    .numbers dd.place {
      gap: var(--s1);
      margin-top: var(--s2);
    }
    :host(.has-location) lib-dropdown-menu ::ng-deep .input > svg {
      display: none;
    }
    .sky {
      display: inline;
      margin-left: var(--s1);
    }
    .result {
      order: -1;
    }
    @media (max-width: 575px) {
      .first {
        order: -2;
      }
    }
  `,
  host: { '[class.has-location]': 'hasLocation()' },
})
export class SessionNumbersComponent extends SessionNumbersDirective {
  private readonly geolocation = inject(GeolocationService);

  protected readonly places = PLACES;
  protected readonly isIndoor = computed(() => isTrue(this.settings().indoor));
  protected readonly hasLocation = computed(() => {
    const { location } = this.settings();
    return !!location && !PLACES.some(({ value }) => value === location);
  });
  protected readonly tags = computed(() =>
    [
      this.locationText(),
      this.isIndoor() ? 'Indoor' : 'Outdoor',
      currentBikeOf(this.session(), this.profile().bikes)?.nickName,
    ].filter(Boolean),
  );
  protected readonly conditions = computed(() => {
    const weather = this.weather();
    if (!weather) return undefined;
    const [degrees, height, unit] = isStandard(this.profile())
      ? [weather.tempF, weather.elevationFt, 'ft']
      : [weather.tempC, weather.elevationMeters, 'm'];
    return {
      temperature: { text: fixedOf(Math.round(numberOf(degrees))), unit: '°' },
      sky: getWeatherIcon(weather.desc),
      elevation: { text: formatElevation(numberOf(height)), unit },
      humidity: weather.humidity,
    };
  });

  protected updateIndoor(isIndoor: boolean): void {
    this.save('indoor', isIndoor ? 'true' : 'false');
  }

  protected async updateLocation(place: string): Promise<void> {
    if (place !== 'CURRENT') return this.save('location', place);
    this.show('location', place);
    const position = await this.geolocation.getCurrentPosition().catch(({ error }: PositionFailure) => {
      if (error.code === PERMISSION_DENIED)
        this.messages.modalMessage({ modalTitle: 'Geolocation', message: NO_ACCESS, modalType: 'warning' });
    });
    if (!position) return this.takeBack('location');
    this.save('location', place, { lat: position.coords.latitude, lng: position.coords.longitude });
  }
}
