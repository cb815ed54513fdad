import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DeviceConnectionMap } from '../../device-connection.service';

const CHIPS = [
  { permission: 'HEALTH_EXPORT', label: 'connections.health', name: 'connections.garminHealth' },
  { permission: 'ACTIVITY_EXPORT', label: 'connections.activities', name: 'connections.activities' },
  { permission: 'WORKOUT_IMPORT', label: 'connections.training', name: 'connections.training' },
] as const;

/**
 * Shows which permissions the Garmin connection has. If it has only some, the chip of each missing one says how to get
 * that permission.
 */
@Component({
  selector: 'app-garmin-chips',
  imports: [TranslatePipe],
  template: `
    @for (chip of chips(); track chip.permission) {
      <span
        class="chip"
        role="group"
        [attr.aria-label]="chip.label | translate"
        [attr.tabindex]="chip.hasHint ? 0 : null"
        [attr.aria-describedby]="chip.hasHint ? chip.permission : null"
      >
        <i
          class="dot"
          role="img"
          [class]="chip.isGranted ? 'is-good' : 'is-off'"
          [attr.aria-label]="(chip.isGranted ? 'connections.granted' : 'connections.notGranted') | translate"
        ></i>
        <span class="label">{{ chip.label | translate }}</span>
        @if (chip.hasHint) {
          <span class="tooltip">
            <span [id]="chip.permission">
              {{ 'connections.youllNeedToDisconnectAndReconnect' | translate }} {{ chip.name | translate }}.
              {{ 'connections.youCanAlsoTurnThisOnInYourGarminDashboard' | translate }}
            </span>
            <button type="button" class="btn btn-danger" (click)="disconnect.emit(chip.vendorKey)">
              {{ 'connections.disconnect' | translate }}
            </button>
          </span>
        }
      </span>
    }
  `,
  styleUrl: './garmin-chips.component.css',
  host: { class: 'chips' },
})
export class GarminChipsComponent {
  readonly devices = input.required<DeviceConnectionMap>();
  /** Emits the vendor key of the connection to remove. */
  readonly disconnect = output<string>();

  protected readonly chips = computed(() => {
    const { garmin, garminhealth } = this.devices();
    const permissions = garmin?.devices?.[0]?.permissions ?? [];
    const hasAny = CHIPS.some(({ permission }) => permissions.includes(permission));
    return CHIPS.map((chip) => ({
      ...chip,
      isGranted: permissions.includes(chip.permission),
      hasHint: hasAny && !permissions.includes(chip.permission),
      vendorKey: chip.permission === 'HEALTH_EXPORT' && garminhealth ? 'garminhealth' : 'garmin',
    }));
  });
}
