import { computed, effect, ElementRef, inject } from '@angular/core';
import { DialogService } from './dialog.service';
import { closeOnBack } from './layers';
import { WrittenTexts } from './written-texts';

/**
 * Protects long texts that are being edited in a card. A step back then asks whether to discard them, and ends the edit
 * instead of leaving the page. Dialogs have this protection built in.
 */
export function keepWrittenTexts(isEditing: () => boolean, isSaving: () => boolean, giveUp: () => void): void {
  const dialogs = inject(DialogService);
  const texts = new WrittenTexts(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, isSaving);
  effect(() => isEditing() && texts.forget());
  closeOnBack(
    computed(() => isEditing() && texts.areAtRisk()),
    async () => (await dialogs.mayDiscard()) && giveUp(),
    () => true,
  );
}
