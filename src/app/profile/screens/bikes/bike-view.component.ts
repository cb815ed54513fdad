import { Component, computed, inject, input, output, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { isTrue } from '#core/flag';
import { Saving } from '#core/http/saving';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';
import { withDecimalMark } from '#core/language/decimal-mark.pipe';
import { TranslationService } from '#core/language/translation.service';
import type { Bike, MeasurementSystem } from '#core/profile/profile.records';
import { LabelCheckboxComponent } from '#library/choice/label-checkbox.component';
import { BikeEditorService } from '../../bike-editor.service';
import { EQUIPMENT_FIELDS, type EquipmentField } from '../../bike-tables';
import { choiceFor, dragTextsOf, isStored } from './bike-draft';
import { BikeDragComponent } from './bike-drag.component';

const SHOWN_EQUIPMENT = EQUIPMENT_FIELDS.filter((field) => !field.endsWith('PositionId'));

/** A card with all values of a bike. */
@Component({
  selector: 'lib-bike-view',
  imports: [BikeDragComponent, IconComponent, LabelCheckboxComponent, TranslatePipe],
  templateUrl: './bike-view.component.html',
  styleUrls: ['./bike-line.css', './bike-sections.css'],
  styles: `
    :host {
      display: block;
    }
    .body {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 280px), 1fr));
      gap: var(--s5) var(--s6);
      padding: var(--s3) 0 var(--s5);
    }
    section:not(.drag) {
      gap: 0;
    }
    .drag {
      grid-column: 1 / -1;
    }
    dd {
      overflow-wrap: anywhere;
    }
  `,
})
export class BikeViewComponent {
  readonly bike = input.required<Bike>();
  readonly athleteId = input.required<number>();
  readonly measurementSystem = input<MeasurementSystem>();
  readonly editDisabled = input(false);
  readonly inlineSvgIcon = input<IconName>();
  readonly primaryRacingLabel = input('Primary Racing');
  readonly primaryTrainingLabel = input('Primary Training');
  readonly hidePrimaryRacing = input(false);
  readonly hidePrimaryTraining = input(false);
  /** Whether to hide the badges of a primary bike, and all controls except the close button. */
  readonly remoteRacingBike = input(false);

  readonly edit = output();
  readonly cancel = output();
  readonly activeToggleError = output<unknown>();

  private readonly service = inject(BikeEditorService);
  private readonly translation = inject(TranslationService);
  private readonly lists = rxResource({ stream: () => this.service.getLists(SHOWN_EQUIPMENT) });
  private readonly wanted = signal(false);

  protected readonly isTrue = isTrue;
  protected readonly switching = new Saving();
  protected readonly isActive = computed(() => (this.switching.pending() ? this.wanted() : isTrue(this.bike().active)));
  protected readonly drag = computed(() => dragTextsOf(this.bike().manualMatrix));

  /**
   * The bike's values, grouped by section. Headings and labels are message keys without their prefix "lib.gearForm.".
   */
  protected readonly sections = computed(() => {
    const bike = this.bike();
    const lists = this.lists.value();
    const none = this.translation.instant('lib.gearForm.none');
    const figureOf = (value: unknown) => withDecimalMark(String(value ?? ''), this.translation.language());
    const nameOf = (field: EquipmentField) =>
      lists && ((isStored(bike) && choiceFor(bike, field, lists)?.text) || none);
    const sections = {
      bikeType: {
        type: nameOf('bikeTypeId'),
        make: nameOf('bikeMakeId'),
        model: bike.bikeModel || none,
        year: bike.bikeYear || none,
      },
      equipment: {
        helmetType: nameOf('bikeHelmetId'),
        components: nameOf('bikeComponentId'),
        totalBikeWeight: `${figureOf(bike.bikeWeight)}${this.measurementSystem() === 'standard' ? 'lbs' : 'kg'}`,
      },
      wheelsAndTires: {
        frontWheelType: nameOf('bikeFrontWheelTypeId'),
        frontWheelWidth: nameOf('bikeFrontWheelWidthId'),
        rearWheelType: nameOf('bikeRearWheelTypeId'),
        rearWheelWidth: nameOf('bikeRearWheelWidthId'),
        tireType: nameOf('bikeTireTypeId'),
        tubeType: nameOf('bikeTubeTypeId'),
      },
      resistances: {
        rollingResistance: figureOf(bike.manualMatrix?.crr),
        mechanicalLoss: figureOf(bike.manualMatrix?.mLoss),
      },
    };
    return Object.entries(sections).map(([heading, items]) => ({ heading, items: Object.entries(items) }));
  });

  protected toggleActiveStatus(active: boolean): void {
    this.wanted.set(active);
    this.switching.run(() => this.service.toggleActiveStatus(this.athleteId(), this.bike().bikeId!, active), {
      failed: (_text, cause) => this.activeToggleError.emit(cause),
    });
  }
}
