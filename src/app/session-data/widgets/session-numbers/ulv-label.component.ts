import { Component, computed, inject, input } from '@angular/core';
import { DialogService } from '#core/dialogs/dialog.service';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { ScheduledSession, UlvMeasure } from '#schedule/schedule.records';
import { INTENSITY_ICONS, intensityOf } from '#schedule/session-display';
import { isCompleted } from '#schedule/session-rules';
import { UlvInfoComponent } from './ulv-info.component';

/** The planned stress of a session. Once the session is completed, the actual stress precedes it. */
@Component({
  selector: 'app-ulv-label',
  imports: [CustomTooltipDirective, IconComponent],
  host: { class: 'row', lang: 'en' },
  template: `
    <button type="button" class="btn" (click)="explain()">ULV <svg class="icon-sm" appIcon="help" /></button>
    <span class="chip">
      @for (value of values(); track $index) {
        @if (!$first) {
          <span class="muted">/</span>
        }
        <b [class.muted]="value.isPast">{{ value.ulv }}</b>
        @if (value.icon; as icon) {
          <span role="img" [class.muted]="value.isPast" [attr.aria-label]="value.name" [customTooltip]="value.name">
            <svg class="icon-sm" [appIcon]="icon" />
          </span>
        }
      }
    </span>
  `,
  styles: `
    :host,
    .chip {
      gap: var(--s1);
    }
    .btn {
      padding-inline: var(--s2);
    }
    b.muted {
      font-weight: inherit;
    }
  `,
})
export class UlvLabelComponent {
  private readonly dialogs = inject(DialogService);

  readonly session = input.required<ScheduledSession>();
  readonly runIntensityMetric = input<string>();

  protected readonly values = computed(() => {
    const { plannedULV, actualULV } = this.session();
    const isSessionCompleted = isCompleted(this.session());
    const byFeel = actualULV?.intensityType === 'PERCEIVED_EXERTION' ? 'mood-smile' : undefined;
    return [
      ...(isSessionCompleted && actualULV ? [{ ...this.shown(actualULV, byFeel), isPast: false }] : []),
      ...(plannedULV ? [{ ...this.shown(plannedULV), isPast: isSessionCompleted }] : []),
    ];
  });

  protected explain(): void {
    this.dialogs.open(UlvInfoComponent, { panelClass: 'dialog-lg' });
  }

  private shown(stress: UlvMeasure, otherIcon?: IconName) {
    const measure = intensityOf(this.session(), stress, this.runIntensityMetric());
    const isReadAsPower = measure === 'POWER' && stress.intensityType === 'PACE';
    return {
      ulv: stress.ulv,
      icon: measure ? INTENSITY_ICONS[measure] : otherIcon,
      name: isReadAsPower ? 'Power' : (stress.intensityTypeName ?? stress.intensityType),
    };
  }
}
