import { signal } from '@angular/core';

const textOf = (field: HTMLElement) => (field instanceof HTMLTextAreaElement ? field.value : field.textContent);

/**
 * What was written in the long texts below an element. A choice, a number or a single line is soon entered again, and a
 * text below `[data-keeps-texts]` is still there the next time.
 */
export class WrittenTexts {
  /** As each field was when the member came to it. One that has gone since, as with a wizard's step, counts on. */
  private readonly before = new Map<HTMLElement, string>();
  private readonly latest = signal({ isDuringSave: false });

  constructor(
    host: HTMLElement,
    private readonly isSaving: () => boolean,
  ) {
    host.addEventListener('focusin', ({ target }) => {
      const field = target as HTMLElement;
      const isLongText = field instanceof HTMLTextAreaElement || field.isContentEditable;
      const isKept = !!field.closest('[data-keeps-texts]');
      if (isLongText && !isKept && !this.before.has(field)) this.before.set(field, textOf(field));
    });
    host.addEventListener('input', () => this.latest.set({ isDuringSave: this.isSaving() }));
  }

  /** They would be gone with their dialog or card. What is being saved would not. */
  areAtRisk(): boolean {
    const { isDuringSave } = this.latest();
    // Looked up here, as the rich-text editor pastes and undoes without an "input".
    const areEdited = [...this.before].some(([field, text]) => textOf(field) !== text);
    return areEdited && (isDuringSave || !this.isSaving());
  }

  /** Another edit begins. */
  forget(): void {
    this.before.clear();
    this.latest.set({ isDuringSave: false });
  }
}
