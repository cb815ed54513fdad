import { signal } from '@angular/core';

const textOf = (field: HTMLElement) => (field instanceof HTMLTextAreaElement ? field.value : field.textContent);

/**
 * Tracks whether long texts inside an element were edited, so that they aren't lost without a question. Ignores
 * choices, numbers and single lines, which are quickly entered again, and texts inside `[data-keeps-texts]`, which are
 * kept as drafts.
 */
export class WrittenTexts {
  /** The text of each field at its first focus. Fields that were removed since, as in a wizard, still count. */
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

  /** Whether closing the dialog or card would lose edited texts. Texts that are being saved wouldn't be lost. */
  areAtRisk(): boolean {
    const { isDuringSave } = this.latest();
    // Compared on every call, not on `input`: the rich-text editor pastes and undoes without that event.
    const areEdited = [...this.before].some(([field, text]) => textOf(field) !== text);
    return areEdited && (isDuringSave || !this.isSaving());
  }

  /** Forgets the texts tracked so far. Call this when another edit starts. */
  forget(): void {
    this.before.clear();
    this.latest.set({ isDuringSave: false });
  }
}
