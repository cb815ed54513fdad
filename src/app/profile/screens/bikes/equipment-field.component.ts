import { Component, computed, inject, input, output } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import type { Id } from '#core/ids';
import { TranslationService } from '#core/language/translation.service';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { FieldComponent } from '#library/field/field.component';
import type { EquipmentLists } from '../../bike-editor.service';
import type { EquipmentField } from '../../bike-tables';
import type { BikeDraft } from './bike-draft';

/** Message keys, without "lib.gearForm.". The second field of a pair is below the first, and its label is hidden. */
const TEXTS: Record<EquipmentField, { label: string; placeholder: string[]; isSecond?: true }> = {
  bikeTypeId: { label: 'bikeType', placeholder: ['selectBikeType'] },
  bikeMakeId: { label: 'make', placeholder: ['selectMake'] },
  bikeHelmetId: { label: 'helmetType', placeholder: ['selectHelmet'] },
  bikeComponentId: { label: 'components', placeholder: ['selectComponent'] },
  bikeStandardPositionId: { label: 'standard', placeholder: ['standard', 'position'] },
  bikeClimbingPositionId: { label: 'climbing', placeholder: [] },
  bikeFrontWheelTypeId: { label: 'frontWheel', placeholder: ['selectType'] },
  bikeFrontWheelWidthId: { label: 'frontWheelWidth', placeholder: ['selectWidth'], isSecond: true },
  bikeRearWheelTypeId: { label: 'rearWheel', placeholder: ['selectType'] },
  bikeRearWheelWidthId: { label: 'rearWheelWidth', placeholder: ['selectWidth'], isSecond: true },
  bikeTireTypeId: { label: 'tireAndTube', placeholder: ['selectTireType'] },
  bikeTubeTypeId: { label: 'tubeType', placeholder: ['selectTubeType'], isSecond: true },
};

/** The bike editor's dropdown for an equipment list. */
@Component({
  selector: 'app-equipment-field',
  imports: [DropdownMenuComponent, FieldComponent, FormField],
  template: `
    <lib-field [label]="texts().label" [hideLabel]="texts().isSecond">
      <lib-dropdown-menu
        [defaultLabel]="texts().placeholder"
        [items]="lists()?.[name()] ?? []"
        [formField]="field()"
        (valueChange)="select($event)"
      />
    </lib-field>
  `,
})
export class EquipmentFieldComponent {
  readonly name = input.required<EquipmentField>();
  readonly form = input.required<FieldTree<BikeDraft>>();
  readonly lists = input<EquipmentLists>();
  /** Emits when an entry has been chosen. By then, the form contains the choice. */
  readonly picked = output();

  private readonly translation = inject(TranslationService);

  protected readonly field = computed(() => this.form().equipment[this.name()]);
  protected readonly texts = computed(() => {
    const { label, placeholder, isSecond } = TEXTS[this.name()];
    const text = (key: string) => this.translation.instant(`lib.gearForm.${key}`);
    return { label: text(label), placeholder: placeholder.map(text).join(' ') || 'Climbing Position', isSecond };
  });

  protected select(id: Id): void {
    this.field()().value.set(id);
    this.picked.emit();
  }
}
