import type { Locator, Page } from '@playwright/test';
import { expect } from './test.ts';

/** The bubble of one of the assistant's thirteen steps, counted from 1. */
export const bubble = (page: Page, step: number): Locator => page.locator('[role="log"] .message[id]').nth(step - 1);

/** Moves the clock over the assistant's pauses, from one step that is on show to a later one. */
export async function skipPauses(page: Page, from: number, to: number): Promise<void> {
  await expect(bubble(page, from)).toBeAttached();
  for (let step = from + 1; step <= to; step++) {
    // Some steps follow several pauses, or a request and a pause.
    const afterAPause = () => page.clock.fastForward(2000).then(() => bubble(page, step).count());
    await expect.poll(afterAPause).toBe(1);
  }
}

/** Takes the second choice of each question, and ends where the assistant announces the score. */
export async function answerQuestions(page: Page): Promise<void> {
  let shown = 1;
  for (const question of [3, 5, 8]) {
    await skipPauses(page, shown, question);
    await bubble(page, question).getByRole('button').nth(1).click();
    shown = question;
  }
  await skipPauses(page, shown, 10);
}
