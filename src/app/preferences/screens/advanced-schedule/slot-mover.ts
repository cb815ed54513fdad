import { computed, signal } from '@angular/core';
import type { SlotPlace } from '../../schedule-slots';
import type { DaySchedule } from '../../weekly-schedule.records';

/** Tracks a slot that is being moved to another day, by pointer or keyboard. */
export class SlotMover {
  private readonly pointedAt = signal<SlotPlace | undefined>(undefined, {
    equal: (one, other) => one?.day === other?.day && one?.index === other?.index,
  });

  readonly carried = signal<SlotPlace | undefined>(undefined);
  /** Where the slot would be dropped. Undefined over a day that doesn't accept it. */
  readonly landing = computed(() => {
    const [from, to] = [this.carried(), this.pointedAt()];
    return from && to && this.accepts(from, to.day) ? to : undefined;
  });

  constructor(
    private readonly week: () => readonly DaySchedule[],
    private readonly accepts: (from: SlotPlace, day: number) => boolean,
  ) {}

  pickUp(from: SlotPlace): void {
    this.carried.set(from);
    this.pointedAt.set(from);
  }

  /** Finds the position under the pointer. Days must have their number in `data-day`, and slots the class "slot". */
  pointAt({ x, y }: { x: number; y: number }): void {
    const day = document.elementFromPoint(x, y)?.closest<HTMLElement>('[data-day]');
    const above = [...(day?.querySelectorAll('.slot') ?? [])].filter((slot) => {
      const { top, height } = slot.getBoundingClientRect();
      return top + height / 2 < y;
    });
    this.pointedAt.set(day ? { day: Number(day.dataset['day']), index: above.length } : undefined);
  }

  /** Moves the slot to the next day that accepts it, or back to its own day if that comes first. */
  step(by: 1 | -1): void {
    const [from, to] = [this.carried(), this.pointedAt()];
    if (!from || !to) return;
    for (let day = to.day + by; this.week()[day]; day += by) {
      if (day === from.day || this.accepts(from, day))
        return this.pointedAt.set({ day, index: this.week()[day]!.sessions.length });
    }
  }

  /** Whether a slot from another day is held over this day. */
  isOver(day: number): boolean {
    const from = this.carried();
    return !!from && from.day !== day && this.pointedAt()?.day === day;
  }

  /** Releases the slot. Returns the move, if there is one, which the caller can apply or ignore. */
  letGo(): { from: SlotPlace; to: SlotPlace } | undefined {
    const [from, to] = [this.carried(), this.landing()];
    this.carried.set(undefined);
    return from && to && { from, to };
  }
}
