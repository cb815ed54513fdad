import { computed, effect, ElementRef, inject } from '@angular/core';
import { DialogService } from './dialog.service';
import { closeOnBack } from './layers';
import { WrittenTexts } from './written-texts';

/**
 * For a card in which long texts are edited: a step back asks before they are lost, and then gives up the edit alone.
 * Dialogs see to it themselves.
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
