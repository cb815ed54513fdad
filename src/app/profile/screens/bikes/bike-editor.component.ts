import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  input,
  type OnInit,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { disabled, form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin } from 'rxjs';
import { withInnerEdits } from '#core/edits';
import { checkForm } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { withDecimalMark } from '#core/language/decimal-mark.pipe';
import { TranslationService } from '#core/language/translation.service';
import type { Bike, MeasurementSystem } from '#core/profile/profile.records';
import { typedNumber } from '#core/text';
import { LabelCheckboxComponent } from '#library/choice/label-checkbox.component';
import { SegmentedControlToggleComponent } from '#library/choice/segmented-control-toggle.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { BikeEditorService, emptyOnFailure, type EquipmentLists } from '../../bike-editor.service';
import {
  BIKE_WEIGHT_RANGES,
  type BikeRange,
  bikeYearRange,
  DRAG_FIELDS,
  DRAG_RANGE,
  type DragField,
  EQUIPMENT_FIELDS,
  MECHANICAL_LOSS_RANGE,
  recordOf,
  ROLLING_RESISTANCE_RANGE,
} from '../../bike-tables';
import { bikeOf, cdaRequestOf, draftOf, isStored, isWithin } from './bike-draft';
import { BikeDragComponent } from './bike-drag.component';
import { DragCalculation, HEAD_ON } from './drag-calculation';
import { EquipmentFieldComponent } from './equipment-field.component';

export type BikeEditorMode = 'new' | 'edit';
type AerodynamicDragMode = 'calculated' | 'manual';

/** The form for a bike. It saves nothing itself: `bikeChange` passes the finished record to the parent component. */
@Component({
  selector: 'lib-bike-editor',
  imports: [
    BikeDragComponent,
    EquipmentFieldComponent,
    FORM_PARTS,
    IconComponent,
    LabelCheckboxComponent,
    SegmentedControlToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './bike-editor.component.html',
  styleUrls: ['./bike-sections.css', './bike-editor.component.css'],
})
export class BikeEditorComponent implements OnInit {
  readonly athleteId = input.required<number>();
  readonly measurementSystem = input.required<MeasurementSystem>();
  /** The bike to edit. The form is filled only when the editor opens, so another bike needs a new editor. */
  readonly bike = input.required<Partial<Bike>>();
  readonly mode = input.required<BikeEditorMode>();
  readonly primaryTrainingLabel = input('Primary Training');
  readonly primaryRacingLabel = input('Primary Racing');
  readonly hidePrimaryTraining = input(false);
  readonly hidePrimaryRacing = input(false);
  readonly saveLoading = input(false);
  readonly deleteLoading = input(false);
  readonly bodyClass = input('');

  readonly bikeChange = output<Bike>();
  readonly remove = output();

  private readonly service = inject(BikeEditorService);
  private readonly translation = inject(TranslationService);
  private readonly injector = inject(Injector);
  private readonly editor = inject(DestroyRef);

  /**
   * The bike as the form describes it before any edit. Edits are found by comparison with it, so the defaults for
   * missing values don't count as edits.
   */
  private start?: Bike;
  private readonly existingBikeNames = signal<string[]>([]);
  private readonly draft = signal(draftOf({ id: 0 }, {}, 'metric'));

  protected readonly lists = signal<EquipmentLists | undefined>(undefined);
  protected readonly isStored = computed(() => isStored(this.bike()));
  protected readonly isLoaded = computed(() => !!this.lists());
  protected readonly weightUnit = computed(() => (this.measurementSystem() === 'standard' ? 'lbs' : 'kg'));
  protected readonly isPreparing = signal(false);

  protected readonly form = form(this.draft, (path) => {
    disabled(path, { when: () => !this.isLoaded() });
    rule(path.bikeName, (name) => this.validateName(name));
    rule(path.bikeWeight, (weight) => this.rangeFault(weight, BIKE_WEIGHT_RANGES[this.measurementSystem()]));
    rule(path.bikeYear, (year) => year.trim() && this.rangeFault(year, bikeYearRange(new Date().getFullYear())));
    rule(path.bikeRollingResistance, (value) => this.rangeFault(value, ROLLING_RESISTANCE_RANGE));
    rule(path.bikeMechanicalLoss, (value) => this.rangeFault(value, MECHANICAL_LOSS_RANGE));
    for (const field of EQUIPMENT_FIELDS.filter((each) => each !== 'bikeMakeId'))
      rule(path.equipment[field], (id) => id === null && 'error.requiredField');
    // Check only typed values. Calculated ones may lie outside the range, and must not prevent a save.
    for (const field of DRAG_FIELDS)
      rule(path.drag[field], (value, { state }) => state.dirty() && this.rangeFault(value, DRAG_RANGE));
  });

  readonly isEdited = computed(() => this.form().dirty());

  protected readonly drag = new DragCalculation(this.form.drag, (cda) =>
    this.service.calculateCda(this.athleteId(), cdaRequestOf(this.draft(), cda)),
  );
  protected readonly selectedAerodynamicDragMode = signal<AerodynamicDragMode>('calculated');
  protected readonly dragModes = computed(() =>
    (['calculated', 'manual'] as const).map((value) => ({
      value,
      displayValue: this.translation.instant(`lib.gearForm.${value}`),
    })),
  );
  protected readonly dragOnShow = computed(() => {
    const { drag } = this.draft();
    return recordOf(DRAG_FIELDS, (field) => (typedNumber(drag[field]) ? drag[field] : '-'));
  });

  ngOnInit(): void {
    forkJoin([this.service.getLists(EQUIPMENT_FIELDS), this.service.getBikes(this.athleteId()).pipe(emptyOnFailure())])
      .pipe(takeUntilDestroyed(this.editor))
      .subscribe(([lists, bikes]) => this.setDefaultValues(lists, bikes));
  }

  protected inputChange(): void {
    if (this.validate()) this.drag.calculate();
  }

  /**
   * Handles a change to the year or the resistances. These aren't equipment, so drag values that the athlete typed are
   * kept.
   */
  protected detailChange(): void {
    if (this.validate() && !this.drag.manuallyUpdated) this.drag.calculate();
  }

  protected setManuallyUpdateCda(field: DragField): void {
    this.drag.manuallyUpdated = true;
    if (field === HEAD_ON) this.drag.calculate(true);
  }

  protected async save(): Promise<void> {
    if (!this.validate()) return this.showFirstFault();
    this.isPreparing.set(true);
    const hasDrag = await this.drag.settle();
    this.isPreparing.set(false);
    if (this.editor.destroyed || !hasDrag) return;
    if (this.form().invalid()) return this.showFirstFault();
    this.bikeChange.emit(
      this.isStored() ? withInnerEdits(this.bike() as Bike, this.start!, this.record()) : this.record(),
    );
  }

  private record(): Bike {
    return bikeOf(this.bike(), this.draft(), this.drag.baseCda, this.drag.manuallyUpdated);
  }

  private setDefaultValues(lists: EquipmentLists, bikes: Bike[]): void {
    const bike = this.bike();
    this.existingBikeNames.set(bikes.filter(({ id }) => !sameId(id, bike.id)).map(({ bikeName }) => bikeName));
    this.lists.set(lists);
    this.draft.set(draftOf(bike, lists, this.measurementSystem()));
    this.drag.startFrom(bike);
    this.start = this.record();
  }

  private validate(): boolean {
    this.form().markAsTouched();
    return !this.form().invalid();
  }

  private showFirstFault(): void {
    if (this.form.drag().invalid()) this.selectedAerodynamicDragMode.set('manual');
    afterNextRender(() => checkForm(this.form), { injector: this.injector });
  }

  private validateName(name: string): string | undefined {
    if (!name) return 'error.requiredField';
    return this.existingBikeNames().includes(name) ? 'lib.gearForm.nameTaken' : undefined;
  }

  private rangeFault(text: string, range: BikeRange | undefined): string | undefined {
    if (!range || isWithin(text, range)) return undefined;
    return `${this.translation.instant('lib.gearForm.mustBeInRange')} ${withDecimalMark(range.text, this.translation.language())}`;
  }
}
