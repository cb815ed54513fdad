import { Component, computed, effect, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { IconName } from '#core/icons/icon-names';
import { TranslationService } from '#core/language/translation.service';
import { isTouchDevice } from '#core/platform/platform';
import { LocalstorageService } from '#core/session/localstorage.service';
import { SegmentedControlToggleComponent } from '#library/choice/segmented-control-toggle.component';
import type { SwitchOption } from '#library/choice/switch.directive';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf, isCompleted, secondsOf } from '#schedule/session-rules';
import { type ZoneParameter, ZoneService } from '#schedule/zone.service';
import { convertToHHMMSS, getStressClass, INTENSITY_ICONS, intensityOf } from '#schedule/session-display';
import {
  getActualZone,
  getZoneWidth,
  measuredTime,
  openingParameter,
  PARAMETER_OF,
  PARAMETERS_OFFERED,
  rangeOf,
} from './zone-rules';

const MEASURES: Record<ZoneParameter, { label: string; heading: string; icon?: IconName }> = {
  power: { label: 'sessionZones.power', heading: 'sessionZones.powerRange', icon: 'bolt' },
  heartrate: { label: 'sessionZones.hr', heading: 'sessionZones.heartRateRange', icon: 'heart' },
  pace: { label: 'sessionZones.pace', heading: 'sessionZones.paceRange', icon: 'clock' },
  gapace: { label: 'sessionZones.pace', heading: 'sessionZones.paceRange', icon: 'clock' },
  yardsThenPace: { label: 'units.Yards', heading: 'sessionZones.paceRange' },
  metersThenPace: { label: 'units.Meters', heading: 'sessionZones.paceRange' },
};

/**
 * A table of a session's zones, with the targets and the planned time of each. Once the session is completed, it also
 * has the time that was spent in each zone.
 */
@Component({
  selector: 'app-session-zones-mobile',
  imports: [CustomTooltipDirective, RouterLink, SegmentedControlToggleComponent, TranslatePipe],
  templateUrl: './session-zones-mobile.component.html',
  styleUrl: './session-zones-mobile.component.css',
})
export class SessionZonesMobileComponent {
  private readonly zones = inject(ZoneService);
  private readonly texts = inject(TranslationService);
  private readonly athlete = inject(LocalstorageService).athlete;

  readonly session = input.required<ScheduledSession>();
  readonly runIntensityMetric = input<string>();

  protected readonly tooltipTrigger = isTouchDevice() ? 'click' : 'hover';
  protected readonly isCompleted = computed(() => isCompleted(this.session()));
  protected readonly selectedParam = computed(() => this.zones.getSelectedParam());
  protected readonly rangeHeading = computed(() => MEASURES[this.selectedParam() ?? 'pace'].heading);

  /**
   * The measures to choose from, such as power and heart rate. The icon of the measure with which the session was
   * planned has the colour of the session's stress.
   */
  protected readonly controlSwitch = computed<SwitchOption<ZoneParameter>[]>(() => {
    const session = this.session();
    if (!session.plannedULV) return [];
    const planned = intensityOf(session, session.plannedULV, this.runIntensityMetric());
    const stress = getStressClass(session.plannedULV.ulv);
    return (PARAMETERS_OFFERED[disciplineOf(session)] ?? []).map((value) => ({
      value,
      displayValue: this.texts.instant(MEASURES[value].label),
      icon: MEASURES[value].icon,
      ...(planned &&
        PARAMETER_OF[planned] === value && { icon: INTENSITY_ICONS[planned], iconClass: stress && `tint ${stress}` }),
    }));
  });

  protected readonly rows = computed(() => {
    const session = this.session();
    return (session.zones ?? []).map((zone) => {
      const actual = getActualZone(zone, this.selectedParam());
      const range = rangeOf(this.zones, zone, disciplineOf(session));
      return {
        zoneType: zone.zoneType,
        name: zone.zoneType.toUpperCase(),
        bound: range && 'bound' in range ? range.bound : '',
        values: range && 'target' in range ? range : undefined,
        planned: convertToHHMMSS(zone.planned),
        isPlanned: secondsOf(zone.planned) > 0,
        actual: measuredTime(actual),
        width: getZoneWidth(actual, session),
      };
    });
  });
  protected readonly hasRanges = computed(() => this.rows().some(({ bound, values }) => bound || values));
  protected readonly plannedTotal = computed(() => measuredTime(this.session().plannedTotal));
  protected readonly actualTotal = computed(() => measuredTime(this.session().actualTotal));
  protected readonly shouldShowMissingHRMessage = computed(
    () => this.selectedParam() === 'heartrate' && this.session().zones?.[3]?.hr === '',
  );

  constructor() {
    // A reload of the same session keeps the measure that the member has chosen.
    const sessionId = computed(() => this.session().sessionId);
    const opening = computed(() =>
      openingParameter(this.session(), this.athlete().measurementSystem, this.runIntensityMetric()),
    );
    effect(() => {
      sessionId();
      this.setParam(opening());
    });
  }

  protected setParam(parameter: ZoneParameter): void {
    this.zones.setSelectedParam(parameter);
  }
}
