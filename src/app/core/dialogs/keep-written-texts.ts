import { computed, effect, ElementRef, inject } from '@angular/core';
import { DialogService } from './dialog.service';
import { closeOnBack } from './layers';
import { WrittenTexts } from './written-texts';

/**
 * Protects the long texts that are edited in a card: a step back asks before they are lost, and then ends the edit
 * instead of leaving the page. Dialogs do this themselves.
 */
export function keepWrittenTexts(isEditing: () => boolean, isSaving: () => boolean, giveUp: () => void): void {
  const dialogs = inject(DialogService);
  const texts = new WrittenTexts(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, isSaving);
  effect(() => isEditing() && texts.forget());
  closeOnBack(
    computed(() => isEditing() && texts.areAtRisk()),
    async () => (await dialogs.mayDiscard()) && giveUp(),
  );
}
