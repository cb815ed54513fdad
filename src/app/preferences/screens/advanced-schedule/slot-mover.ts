import { computed, signal } from '@angular/core';
import type { SlotPlace } from '../../schedule-slots';
import type { DaySchedule } from '../../weekly-schedule.records';

/** A slot on its way to another day, carried by pointer or by keys. */
export class SlotMover {
  private readonly pointedAt = signal<SlotPlace | undefined>(undefined, {
    equal: (one, other) => one?.day === other?.day && one?.index === other?.index,
  });

  readonly carried = signal<SlotPlace | undefined>(undefined);
  /** Where it would land; nothing over a day that refuses it. */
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

  /** Days carry their number in `data-day`, and their slots the class "slot". */
  pointAt({ x, y }: { x: number; y: number }): void {
    const day = document.elementFromPoint(x, y)?.closest<HTMLElement>('[data-day]');
    const above = [...(day?.querySelectorAll('.slot') ?? [])].filter((slot) => {
      const { top, height } = slot.getBoundingClientRect();
      return top + height / 2 < y;
    });
    this.pointedAt.set(day ? { day: Number(day.dataset['day']), index: above.length } : undefined);
  }

  /** Goes on to the next day that takes the slot, or back to its own. */
  step(by: 1 | -1): void {
    const [from, to] = [this.carried(), this.pointedAt()];
    if (!from || !to) return;
    for (let day = to.day + by; this.week()[day]; day += by) {
      if (day === from.day || this.accepts(from, day))
        return this.pointedAt.set({ day, index: this.week()[day]!.sessions.length });
    }
  }

  /** Whether the slot is held over that day, and comes from another one. */
  isOver(day: number): boolean {
    const from = this.carried();
    return !!from && from.day !== day && this.pointedAt()?.day === day;
  }

  /** The move, if there is one. */
  letGo(): { from: SlotPlace; to: SlotPlace } | undefined {
    const [from, to] = [this.carried(), this.landing()];
    this.carried.set(undefined);
    return from && to && { from, to };
  }
}
