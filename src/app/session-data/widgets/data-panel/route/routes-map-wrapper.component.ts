import { Component, computed, effect, type ElementRef, inject, input, output, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ROUTE_MAP } from '#core/outside/route-map';
import { GeolocationService } from '#core/position/geolocation.service';
import type { LinkedSessionData } from '../../../session-data.records';
import { drawingOf, gridOf, trackOf } from './route-drawing';

/** The route of a session, on a map from the maps service. Without that service, the route is drawn without a map. */
@Component({
  selector: 'app-routes-map-wrapper',
  imports: [TranslatePipe],
  host: { class: 'route', '[style.--ratio]': 'hasMap() ? null : drawing()?.ratio' },
  template: `
    @if (linkedData().length > 1) {
      <div class="row" lang="en">
        @for (file of linkedData(); track $index) {
          @let isChosen = $index === selectedDataFileIdx();
          <button
            type="button"
            class="btn"
            [class.is-active]="isChosen"
            [attr.aria-pressed]="isChosen"
            (click)="selectLinkedFile.emit($index)"
          >
            Data File {{ $index + 1 }}
          </button>
        }
      </div>
    }
    @if (hasMap()) {
      <div #map class="map" [inert]="!track().length"></div>
    } @else if (drawing(); as drawing) {
      <div class="route-track">
        <svg role="img" [attr.viewBox]="drawing.viewBox" [attr.aria-label]="'actualSwitch.options.route' | translate">
          <path class="grid" [attr.d]="drawing.grid" />
          <path class="casing" [attr.d]="drawing.path" />
          <path [attr.d]="drawing.path" />
        </svg>
        <!-- The labels point away from each other, so that neither covers the other's pin. -->
        @let startsBelow = drawing.start.y > drawing.finish.y;
        <span
          class="pin is-start"
          [class.is-below]="startsBelow"
          [style.--x.%]="drawing.start.x"
          [style.--y.%]="drawing.start.y"
        >
          <b lang="en">Start</b>
        </span>
        <span
          class="pin"
          [class.is-below]="!startsBelow"
          [style.--x.%]="drawing.finish.x"
          [style.--y.%]="drawing.finish.y"
        >
          <b lang="en">Finish</b>
        </span>
      </div>
      <span class="scale" [style.--share]="drawing.scale.share">{{ drawing.scale.label }}</span>
    } @else {
      <div class="route-track">
        <svg viewBox="0 0 1000 1000" aria-hidden="true"><path class="grid" [attr.d]="emptyGrid" /></svg>
      </div>
    }
    @if (!track().length) {
      <p class="notice" lang="en">No data available</p>
    }
  `,
  styles: `
    .row {
      flex-wrap: wrap;
    }
    .map {
      position: absolute;
      inset: 0;
    }
    .map[inert] {
      filter: blur(4px);
    }
  `,
})
export class RoutesMapWrapperComponent {
  private readonly routeMap = inject(ROUTE_MAP);
  private readonly geolocation = inject(GeolocationService);

  readonly linkedData = input.required<LinkedSessionData[]>();
  readonly selectedDataFileIdx = input.required<number>();
  readonly isStandard = input(false);
  readonly selectLinkedFile = output<number>();

  private readonly map = viewChild<ElementRef<HTMLElement>>('map');

  protected readonly emptyGrid = gridOf(125);
  protected readonly hasMap = signal(!!this.routeMap);
  protected readonly track = computed(() => trackOf(this.linkedData()[this.selectedDataFileIdx()]?.trackpoints ?? []));
  protected readonly drawing = computed(() =>
    this.track().length ? drawingOf(this.track(), this.isStandard()) : undefined,
  );

  constructor() {
    effect(() => {
      const element = this.map()?.nativeElement;
      const track = this.track();
      if (!element) return;
      this.routeMap?.draw(element, track, track[0] ?? this.ownPosition()).catch((failure: unknown) => {
        console.error(failure);
        this.hasMap.set(false);
      });
    });
  }

  private ownPosition() {
    const { latitude = 0, longitude = 0 } = this.geolocation.lastKnownPosition() ?? {};
    return { lat: latitude, lng: longitude };
  }
}
