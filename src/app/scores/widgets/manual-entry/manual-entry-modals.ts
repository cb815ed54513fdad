import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BackArrowButtonComponent } from '#library/back-arrow-button/back-arrow-button.component';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { BusyButtonComponent, FormRoot } from '#library/field/form-parts';
import { EntryQuestionComponent } from './entry-question.component';
import { bikeRecord, type Entry, runRecord, swimRecord } from './entry-records';
import { type FieldName, type RunDistance, runDistanceName, type Unit } from './entry-tables';
import { type DistanceList, ManualEntryDialog } from './manual-entry-dialog';
import './i18n/texts';

const PARTS = [
  BackArrowButtonComponent,
  BusyButtonComponent,
  DialogHeadComponent,
  DropdownMenuComponent,
  EntryQuestionComponent,
  FormRoot,
  HorizontalSwitchComponent,
  TranslatePipe,
];

@Component({
  selector: 'lib-swimqor-manual-entry-modal',
  imports: [PARTS],
  templateUrl: './manual-entry-dialog.html',
  styleUrl: './manual-entry-dialog.css',
})
export class SwimQorManualEntryModalComponent extends ManualEntryDialog {
  protected readonly discipline = 'swim';
  protected readonly distanceList = (): DistanceList | undefined => undefined;
  protected readonly showsUnitSwitch = () => true;
  protected readonly send = (entry: Entry) => this.shared.saveSwim(swimRecord(entry));

  protected override onMeasurementChange(unit: Unit): void {
    super.onMeasurementChange(unit);
    this.empty(this.effortName());
    this.empty('longest');
  }
}

@Component({
  selector: 'lib-bikeqor-manual-entry-modal',
  imports: [PARTS],
  templateUrl: './manual-entry-dialog.html',
  styleUrl: './manual-entry-dialog.css',
})
export class BikeQorManualEntryModalComponent extends ManualEntryDialog {
  protected readonly discipline = 'bike';
  protected readonly showsUnitSwitch = () => false;
  protected readonly send = (entry: Entry) => this.shared.saveBike(bikeRecord(entry));

  protected readonly distanceList = computed((): DistanceList | undefined => {
    if (this.isThresholdEntry()) return undefined;
    const items = [
      { value: 'miles', text: `15 ${this.translation.instant('units.mile')}` },
      { value: 'kilometers', text: `25 ${this.translation.instant('units.kilometer')}` },
    ];
    return { items, chosen: this.metric(), choose: (unit: Unit) => this.onMeasurementChange(unit) };
  });
}

@Component({
  selector: 'lib-runqor-manual-entry-modal',
  imports: [PARTS],
  templateUrl: './manual-entry-dialog.html',
  styleUrl: './manual-entry-dialog.css',
})
export class RunQorManualEntryModalComponent extends ManualEntryDialog {
  /** Whether the dialog starts with the best effort. If not, it starts with the threshold. */
  readonly isManualEntry = input(true);

  protected readonly discipline = 'run';
  protected readonly showsUnitSwitch = () => this.isThresholdEntry();
  protected readonly send = (entry: Entry) => this.shared.saveRun(runRecord(entry));

  protected readonly distanceList = computed((): DistanceList | undefined => {
    if (this.isThresholdEntry()) return undefined;
    const items = ([5, 10] as const).map((value) => ({ value, text: runDistanceName(value) }));
    return { items, chosen: this.selectedRunDistance(), choose: (distance: RunDistance) => this.selectRun(distance) };
  });

  protected override opensWithThreshold(): boolean {
    return !this.isManualEntry();
  }

  /** Empties a field and resets its touched state, so that it shows no error. */
  protected override empty(name: FieldName): void {
    this.form[name]().reset('');
  }

  private selectRun(distance: RunDistance): void {
    const former = this.selectedRunDistance();
    this.selectedRunDistance.set(distance);
    if (former !== null && former !== distance) this.empty('best');
  }
}

export const MANUAL_ENTRY_MODALS = {
  swim: SwimQorManualEntryModalComponent,
  bike: BikeQorManualEntryModalComponent,
  run: RunQorManualEntryModalComponent,
};
