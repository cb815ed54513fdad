import { afterNextRender, Component, computed, ElementRef, inject, Injector, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import type { SplitColumn } from '#core/profile/account.records';
import type { Units } from '../../../measures';
import type { ActivitySplit } from '../../../session-data.records';
import { ReadingComponent } from '../../reading.component';
import { applicable, inCatalogueOrder, placed, withStatus } from './column-rules';
import { MousePanDirective } from './mouse-pan.directive';
import type { SplitColumnPreferences } from './split-column-preferences';
import { columnUnitOf, getSplitValue } from './split-values';

/** The only column for a discipline that offers no choice of columns. */
const TIME_ALONE: SplitColumn[] = [
  { parameter: 'time', displayName: 'sessionStats.time', displayStatus: true, selectionOrder: 1, displayOrder: 1 },
];

/** The laps of one data file, in the columns that the member has chosen. */
@Component({
  selector: 'app-session-splits',
  imports: [IconComponent, MousePanDirective, ReadingComponent, TranslatePipe],
  templateUrl: './session-splits.component.html',
  styleUrl: './session-splits.component.css',
})
export class SessionSplitsComponent {
  protected readonly viewport = inject(ViewportService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  readonly splits = input.required<ActivitySplit[]>();
  /** The splits of all the session's files. They determine the columns, which are thus the same for each file. */
  readonly allSplits = input.required<ActivitySplit[]>();
  readonly sessionType = input.required<string>();
  readonly units = input.required<Units>();
  readonly isMovingTimePresent = input(false);
  readonly isPoolLengthPresent = input(false);
  readonly fieldPreference = input.required<SplitColumnPreferences>();

  protected readonly editMode = computed(() => this.fieldPreference().isEditing());
  protected readonly isLoading = computed(() => !this.fieldPreference().fields());
  protected readonly fields = computed(() => {
    const columns = this.fieldPreference().fields();
    if (!columns?.length) return columns ? TIME_ALONE : [];
    return applicable(columns, this.allSplits(), this.sessionType(), this.isMovingTimePresent());
  });
  protected readonly selectedFields = computed(() => this.fields().filter(({ displayStatus }) => displayStatus));
  protected readonly notSelectedFields = computed(() =>
    inCatalogueOrder(this.fields().filter(({ displayStatus }) => !displayStatus)),
  );
  protected readonly rows = computed(() => {
    const splits = this.splits();
    const units = this.units();
    return splits.map((_, index) =>
      this.selectedFields().map(({ parameter }) => ({
        parameter,
        text: getSplitValue(splits, index, parameter, units),
        unit: columnUnitOf(parameter, units, this.isPoolLengthPresent()),
      })),
    );
  });

  protected readonly hovered = signal<string | undefined>(undefined);
  protected readonly dragged = signal<SplitColumn | undefined>(undefined);
  /** Where the dragged column would be dropped now: the number of shown columns before that place. */
  protected readonly dropIndex = signal<number | undefined>(undefined);

  protected onCheckField({ parameter, displayStatus }: SplitColumn): void {
    this.fieldPreference().edit((columns) => withStatus(columns, parameter, !displayStatus));
  }

  protected onAddField(column: SplitColumn): void {
    this.onCheckField(column);
    this.highlight(column);
  }

  protected move(index: number, step: 1 | -1): void {
    const [column, neighbour] = [this.selectedFields()[index]!, this.selectedFields()[index + step]];
    this.fieldPreference().edit((columns) => placed(columns, column, step > 0 ? 'after' : 'before', neighbour));
    this.highlight(column, document.activeElement);
  }

  protected startDrag(event: DragEvent, column: SplitColumn): void {
    event.dataTransfer?.setData('text/plain', column.parameter);
    this.dragged.set(column);
  }

  /**
   * Updates `dropIndex` while a column is dragged over a header cell. The "#" cell has the index -1, and no column can
   * be dropped before it.
   */
  protected dragOver(event: DragEvent, index: number): void {
    const { left, width } = (event.currentTarget as HTMLElement).getBoundingClientRect();
    const place = index + Number(event.clientX >= left + width / 2);
    const isAccepted = !!this.dragged() && place >= 0;
    this.dropIndex.set(isAccepted ? place : undefined);
    if (isAccepted) event.preventDefault();
  }

  protected drop(event: DragEvent): void {
    const column = this.dragged();
    const index = this.dropIndex();
    event.preventDefault();
    this.endDrag();
    if (!column || index === undefined) return;
    const neighbour = this.selectedFields()[index - 1];
    this.fieldPreference().edit((columns) => placed(columns, column, 'after', neighbour));
    this.highlight(column);
  }

  protected endDrag(): void {
    this.dragged.set(undefined);
    this.dropIndex.set(undefined);
  }

  /** Highlights a column in its new place. A cell that is moved loses the focus, so the focus is restored. */
  private highlight({ parameter }: SplitColumn, focused?: Element | null): void {
    this.hovered.set(undefined);
    afterNextRender(
      () => {
        const cells = [...this.host.querySelectorAll<HTMLElement>('[data-column]')].filter(
          ({ dataset }) => dataset['column'] === parameter,
        );
        for (const cell of cells) cell.animate([{ background: 'var(--pressed)' }, {}], 3000);
        cells[0]?.querySelector('.tools')?.animate({ opacity: [1, 1, 0] }, 2000);
        cells[0]?.scrollIntoView({ behavior: 'smooth', block: 'nearest', inline: 'nearest' });
        if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
      },
      { injector: this.injector },
    );
  }
}
