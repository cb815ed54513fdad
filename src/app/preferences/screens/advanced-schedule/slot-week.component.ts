import { CdkDrag, CdkDropList } from '@angular/cdk/drag-drop';
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  model,
  output,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { HourConversionPipe } from '#core/language/hour-conversion.pipe';
import { TranslationService } from '#core/language/translation.service';
import { ToastService } from '#core/toast/toast.service';
import {
  checkPredicateRules,
  isLongSession,
  slotAt,
  type SlotPlace,
  withSlotChanged,
  withSlotMoved,
} from '../../schedule-slots';
import { type DayChoice, dayName, DAYS_OFF } from '../../training-days';
import type { DaySchedule } from '../../weekly-schedule.records';
import { DisciplineDiscComponent } from '../discipline-disc.component';
import { getConfirmString } from './change-list';
import { SlotMover } from './slot-mover';
import { type SlotSettings, TimeEnvironmentSettingsBlockComponent } from './time-environment-settings-block.component';

/**
 * The seven days with their slots. One drop list spans the whole week, but provides only the drag preview and the
 * scrolling: `SlotMover` finds the position for the drop, for pointer and keyboard alike.
 */
@Component({
  selector: 'app-slot-week',
  imports: [
    CdkDrag,
    CdkDropList,
    DisciplineDiscComponent,
    HourConversionPipe,
    IconComponent,
    TimeEnvironmentSettingsBlockComponent,
    TranslatePipe,
  ],
  templateUrl: './slot-week.component.html',
  styleUrl: './slot-week.component.css',
})
export class SlotWeekComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly toasts = inject(ToastService);
  private readonly texts = inject(TranslationService);

  readonly week = model.required<DaySchedule[]>();
  /** The week without the unsaved edits. */
  readonly stored = input.required<DaySchedule[]>();
  readonly dayOff = input.required<DayChoice>();
  /** Emits the entry for the list of changes and, after a move, the entry that it replaces. */
  readonly slotChanged = output<{ entry: string; former?: string }>();

  private readonly dayOffNumber = computed(() => DAYS_OFF.indexOf(this.dayOff()) - 1);
  protected readonly isLongSession = isLongSession;
  /** How many ms a slot must be pressed before it can be dragged. A finger that moves sooner scrolls instead. */
  protected readonly dragDelay = { touch: 250, mouse: 0 };
  protected readonly mover = new SlotMover(
    this.week,
    (from, day) => day !== this.dayOffNumber() && checkPredicateRules(this.week(), this.stored(), from, day),
  );
  protected readonly spokenDay = computed(() => {
    const place = this.mover.landing() ?? this.mover.carried();
    return place ? dayName(DAYS_OFF[place.day + 1]!) : '';
  });

  protected setOpen(place: SlotPlace, isOpen: boolean): void {
    this.week.update((week) => withSlotChanged(week, { isOpen }, place));
    if (!isOpen) this.focusOn(place, '.face');
  }

  protected changeSettings(place: SlotPlace, settings: SlotSettings): void {
    this.week.update((week) => withSlotChanged(week, { ...settings, isEdited: true }, place));
    this.slotChanged.emit({ entry: getConfirmString(this.week()[place.day]!.day, slotAt(this.week(), place)) });
  }

  protected pickUp(place: SlotPlace): void {
    if (this.week().some(({ sessions }) => sessions.some(({ isOpen }) => isOpen)))
      this.week.update((week) => withSlotChanged(week, { isOpen: false }));
    this.mover.pickUp(place);
  }

  /**
   * Tracks the pointer by its position in the window, since a drag event's `pointerPosition` is relative to the page.
   */
  protected follow(event: MouseEvent | TouchEvent): void {
    const { clientX: x, clientY: y } = 'changedTouches' in event ? event.changedTouches[0]! : event;
    this.mover.pointAt({ x, y });
  }

  protected drop(): SlotPlace | undefined {
    if (this.mover.isOver(this.dayOffNumber())) {
      const day = dayName(this.dayOff());
      this.toasts.show(this.texts.instant('preferences.schedule.isDayOff', { day }), 'error');
    }
    const move = this.mover.letGo();
    if (!move) return undefined;
    const week = this.week();
    const entryOn = ({ day }: SlotPlace) => getConfirmString(week[day]!.day, slotAt(week, move.from));
    this.week.set(withSlotMoved(week, move.from, move.to));
    this.slotChanged.emit({ entry: entryOn(move.to), former: entryOn(move.from) });
    return move.to;
  }

  /**
   * Picks up or drops a slot with the keyboard or a screen reader, both of which click with a `detail` of 0. Ignores a
   * pointer's clicks, since a pointer drags slots.
   */
  protected pressGrip(place: SlotPlace, { detail }: MouseEvent): void {
    if (detail) return;
    if (!this.mover.carried()) return this.pickUp(place);
    this.focusOn(this.drop() ?? place, '.grip');
  }

  protected steer(event: KeyboardEvent): void {
    if (!this.mover.carried() || !['ArrowUp', 'ArrowDown', 'Escape'].includes(event.key)) return;
    event.preventDefault();
    if (event.key === 'Escape') this.mover.letGo();
    else this.mover.step(event.key === 'ArrowUp' ? -1 : 1);
    this.onceShown(() => this.host.querySelector('.landing, .is-carried')?.scrollIntoView({ block: 'nearest' }));
  }

  /** Cancels the move when another element gets the focus. A drag also causes a blur, but focuses no other element. */
  protected leaveGrip({ relatedTarget }: FocusEvent): void {
    if (relatedTarget) this.mover.letGo();
  }

  private focusOn({ day, index }: SlotPlace, part: string): void {
    this.onceShown(() =>
      this.host.querySelectorAll(`[data-day="${day}"] .slot`)[index]?.querySelector<HTMLElement>(part)?.focus(),
    );
  }

  private onceShown(act: () => void): void {
    afterNextRender(act, { injector: this.injector });
  }
}
