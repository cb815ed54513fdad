import { Component, effect, ElementRef, inject, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { closeOnBack } from '#core/dialogs/layers';
import { MissingCodeComponent } from '#core/dialogs/missing-code.component';
import { IconComponent } from '#core/icons/icon.component';
import { CoachNotesService } from '../notes/coach-notes.service';
import { NotesViewComponent } from '../notes/notes-view.component';

/** The header's bell and the panel that it opens. Without notes the bell is invisible, but keeps its space. */
@Component({
  selector: 'app-notes-bell',
  imports: [IconComponent, MissingCodeComponent, NotesViewComponent, TranslatePipe],
  template: `
    <button
      #bell
      type="button"
      class="btn btn-icon bell"
      [class.is-ringing]="notes.unreadNotifications()"
      [style.visibility]="notes.notifications().length ? null : 'hidden'"
      [attr.aria-expanded]="isOpen()"
      (click)="isOpen.set(!isOpen())"
    >
      <svg appIcon="bell" />
      <span class="visually-hidden">{{ 'Notifications' | translate }}</span>
      @if (notes.unreadNotifications(); as count) {
        <span class="badge" aria-hidden="true">{{ count }}</span>
        <span class="visually-hidden">{{ 'coachNotes.unreadCount' | translate: { count } }}</span>
      }
    </button>
    @defer (when isOpen()) {
      @if (isOpen()) {
        <app-notes-view
          #panel
          class="panel"
          role="dialog"
          tabindex="-1"
          [attr.aria-label]="'Notifications' | translate"
          (closePanel)="isOpen.set(false)"
          (keydown.escape)="$event.defaultPrevented || close()"
        >
          <button type="button" class="btn btn-icon" [attr.aria-label]="'action.close' | translate" (click)="close()">
            <svg appIcon="x" />
          </button>
        </app-notes-view>
      }
    } @error {
      @if (isOpen()) {
        <app-missing-code (told)="isOpen.set(false)" />
      }
    }
  `,
  host: { '(document:click)': 'listenToClick($event)' },
})
export class NotesBellComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly bell = viewChild.required<ElementRef<HTMLElement>>('bell');
  private readonly panel = viewChild<unknown, ElementRef<HTMLElement>>('panel', { read: ElementRef });
  protected readonly notes = inject(CoachNotesService);

  protected readonly isOpen = signal(false);

  constructor() {
    closeOnBack(this.isOpen, () => this.close());
    effect(() => this.panel()?.nativeElement.focus({ preventScroll: true }));
  }

  protected close(): void {
    this.isOpen.set(false);
    this.bell().nativeElement.focus({ preventScroll: true });
  }

  /**
   * Closes the panel after a click outside. A click in a dialog over it doesn't count, so that a half-written reply
   * isn't lost.
   */
  protected listenToClick(click: Event): void {
    const belongs = (target: EventTarget) =>
      target === this.host || (target instanceof Element && target.matches('.cdk-overlay-container'));
    if (!click.composedPath().some(belongs)) this.isOpen.set(false);
  }
}
