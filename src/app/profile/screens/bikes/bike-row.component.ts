import { Component, computed, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '#core/dialogs/dialog.service';
import { isTrue } from '#core/flag';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { ViewportService } from '#core/platform/viewport.service';
import type { Bike } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { escapeHtml } from '#core/text';
import { MessageModalComponent } from '#devices/widgets/message-modal/message-modal.component';
import { LabelCheckboxComponent } from '#library/choice/label-checkbox.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';

const TAGS = [
  { flag: 'defaultRacingBike', short: 'PR', label: 'gearSection.primaryRacing' },
  { flag: 'defaultTrainingBike', short: 'PT', label: 'gearSection.primaryTraining' },
] as const;

/** A bike in the list. A press on the row, except on its controls, opens the bike's card. */
@Component({
  selector: 'app-bike-row',
  imports: [CustomTooltipDirective, IconComponent, LabelCheckboxComponent, TranslatePipe],
  template: `
    <div class="line">
      <button type="button" class="name" (click)="selected.emit()">
        <span class="disc" [class.bike]="isActive()"><svg appIcon="bike" /></span>
        {{ bike().bikeName }}
        @if (isTrue(bike().legacy)) {
          <span class="chip">{{ 'gearSection.legacy' | translate }}</span>
        }
      </button>
      @if (!isTrue(bike().remoteRacingBike)) {
        <div class="actions">
          @for (tag of tags(); track tag.flag) {
            @let label = tag.label | translate;
            @if (viewport.isTablet()) {
              <span class="chip on-top" role="img" [attr.aria-label]="label" [customTooltip]="label">{{
                tag.short
              }}</span>
            } @else {
              <span class="chip">{{ label }}</span>
            }
          }
          <lib-label-checkbox
            class="on-top"
            mode="normal"
            size="small"
            [label]="'gearSection.active' | translate"
            [checkboxChecked]="isActive()"
            [loading]="switching.pending()"
            (checkboxCheckedChange)="toggleBikeActiveStatus($event)"
          />
          <button
            type="button"
            class="btn btn-default edit on-top"
            [attr.aria-label]="('action.edit' | translate) + ' ' + bike().bikeName"
            [disabled]="isTrue(bike().legacy)"
            (click)="edit.emit()"
          >
            <svg class="icon-sm" appIcon="pencil" /><span>{{ 'action.edit' | translate }}</span>
          </button>
        </div>
      }
    </div>
  `,
  styleUrl: './bike-line.css',
  styles: `
    :host {
      display: block;
      position: relative;
    }
    button.name {
      min-height: 44px;
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      text-align: left;
      cursor: pointer;
    }
    .name::after {
      content: '';
      position: absolute;
      inset: 0;
    }
    .on-top {
      position: relative;
    }
    @media (max-width: 767px) {
      .edit {
        width: var(--control);
        padding: 0;
      }
      .edit > span {
        display: none;
      }
    }
    @media (min-width: 768px) {
      .edit > svg {
        display: none;
      }
    }
  `,
})
export class BikeRowComponent {
  readonly bike = input.required<Bike>();
  readonly athleteId = input.required<number>();
  readonly selected = output();
  readonly edit = output();

  private readonly profiles = inject(UserProfileService);
  private readonly dialogs = inject(DialogService);
  private readonly translation = inject(TranslationService);
  private readonly wanted = signal(false);

  protected readonly viewport = inject(ViewportService);
  protected readonly isTrue = isTrue;
  protected readonly switching = new Saving();
  protected readonly isActive = computed(() => (this.switching.pending() ? this.wanted() : isTrue(this.bike().active)));
  protected readonly tags = computed(() => TAGS.filter(({ flag }) => isTrue(this.bike()[flag])));

  protected toggleBikeActiveStatus(active: boolean): void {
    this.wanted.set(active);
    this.switching.run(() => this.profiles.toggleBikeActiveStatus(this.athleteId(), this.bike().bikeId!, active), {
      failed: (text) => {
        this.dialogs.open(MessageModalComponent, {
          inputs: {
            modalType: 'error',
            modalTitle: this.translation.instant('gearSection.errorDeactivatingBike'),
            message: escapeHtml(text),
            btnSuccAndErrorText: this.translation.instant('action.ok'),
            btnSuccAndErrorStyle: 'btn-default',
          },
        });
      },
    });
  }
}
