import type { BrowserContext, Page } from '@playwright/test';

/**
 * Sets the page's date and time. A later call replaces an earlier one. Timers run normally, unlike with the test
 * runner's clock, which is for tests that have to skip a pause.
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

/** Lets a night pass on the open page, and returns to it, as when a laptop is opened again in the morning. */
export const returnNextDay = (page: Page): Promise<unknown> =>
  page.evaluate(() => {
    const now = Date.now.bind(Date);
    Date.now = () => now() + 24 * 3_600_000;
    dispatchEvent(new Event('focus'));
  });
