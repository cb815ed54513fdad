import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';

@Component({
  selector: 'app-swim-form-menu',
  imports: [IconComponent, TranslatePipe],
  template: `
    <h2 class="visually-hidden">{{ 'diagnotics.swimform.menu' | translate }}</h2>
    <button type="button" class="menu-item" (click)="choose()">
      {{ 'diagnotics.swimform.updateSwimFormQuestionnaire' | translate }} <svg class="push" appIcon="pencil" />
    </button>
  `,
})
export class SwimFormMenuComponent {
  readonly displayModal = input.required<DisplayModal>();
  readonly questionnaireWanted = output();

  protected choose(): void {
    this.questionnaireWanted.emit();
    this.displayModal().hide();
  }
}
