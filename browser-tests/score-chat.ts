import type { Locator, Page } from '@playwright/test';
import { expect } from './test.ts';

/** Returns the bubble of one of the assistant's thirteen steps, counted from 1. */
export const bubble = (page: Page, step: number): Locator => page.locator('[role="log"] .message[id]').nth(step - 1);

/** Advances the clock past the assistant's pauses, from a step that is already shown to a later one. */
export async function skipPauses(page: Page, from: number, to: number): Promise<void> {
  await expect(bubble(page, from)).toBeAttached();
  for (let step = from + 1; step <= to; step++) {
    // Some steps follow several pauses, or a request and a pause.
    const afterAPause = () => page.clock.fastForward(2000).then(() => bubble(page, step).count());
    await expect.poll(afterAPause).toBe(1);
  }
}

/** Chooses the second answer to each question, until the assistant announces the score. */
export async function answerQuestions(page: Page): Promise<void> {
  let shown = 1;
  for (const question of [3, 5, 8]) {
    await skipPauses(page, shown, question);
    await bubble(page, question).getByRole('button').nth(1).click();
    shown = question;
  }
  await skipPauses(page, shown, 10);
}
