import type { BrowserContext, Page } from '@playwright/test';

/**
 * Has the page believe that it is another time; the last one given holds. Only the date is moved: the test runner's clock
 * replaces all timers too, and belongs into tests that have to skip a pause.
 */
export async function moveDate(target: BrowserContext | Page, time: Date | string): Promise<void> {
  await target.addInitScript(
    (offset) => {
      const own = window as { realNow?: () => number };
      own.realNow ??= Date.now;
      Date.now = () => own.realNow!() + offset;
      window.Date = new Proxy(Date, {
        construct: (real, values) => Reflect.construct(real, values.length ? values : [Date.now()]),
      });
    },
    new Date(time).getTime() - Date.now(),
  );
}
