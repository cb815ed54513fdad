import { signal } from '@angular/core';

const textOf = (field: HTMLElement) => (field instanceof HTMLTextAreaElement ? field.value : field.textContent);

/**
 * Tracks what is written in the long text fields inside an element. Choices, numbers and single lines don't count, as
 * they are soon entered again, nor do texts inside `[data-keeps-texts]`, which are kept.
 */
export class WrittenTexts {
  /** The text of each field at its first focus. Fields that are gone since, as with a wizard's step, still count. */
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

  /** Whether edited texts would be lost with their dialog or card. Texts that are being saved would not. */
  areAtRisk(): boolean {
    const { isDuringSave } = this.latest();
    // Compared here, since the rich-text editor pastes and undoes without an `input` event.
    const areEdited = [...this.before].some(([field, text]) => textOf(field) !== text);
    return areEdited && (isDuringSave || !this.isSaving());
  }

  /** Call this when another edit starts. */
  forget(): void {
    this.before.clear();
    this.latest.set({ isDuringSave: false });
  }
}
