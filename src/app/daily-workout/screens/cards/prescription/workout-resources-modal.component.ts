import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '../../../../core/dialogs/dialog.service';
import { IconComponent } from '../../../../core/icons/icon.component';
import { KorvidVideoComponent } from '../../../../library/video/korvid-video.component';
import type { WorkoutResource } from '../../../../season-planner/schedule.records';
import { excerptFor } from './resource-rules';

/** Explains a drill or a term of the prescription, in a video or in words. */
@Component({
  selector: 'app-workout-resources-modal',
  imports: [IconComponent, KorvidVideoComponent, TranslatePipe],
  template: `
    <header class="head">
      <h2>{{ resource()?.title }}</h2>
      <button
        type="button"
        class="btn btn-icon"
        [attr.aria-label]="'action.close' | translate"
        (click)="displayModal().hide()"
      >
        <svg appIcon="x" />
      </button>
    </header>
    @if (resource()?.resultType === 'video') {
      <lib-korvid-video [url]="resource()!.url" />
    } @else {
      <div class="prose" [innerHTML]="excerpt()"></div>
    }
  `,
  styles: `
    :host {
      max-width: 580px;
      overflow-wrap: anywhere;
    }
    .prose ::ng-deep img {
      max-width: 100%;
    }
  `,
  host: { class: 'workout-resources-modal-mobile' },
})
export class WorkoutResourcesModalComponent {
  readonly searchPhrase = input.required<string>();
  readonly resources = input.required<readonly WorkoutResource[]>();
  readonly displayModal = input.required<DisplayModal>();

  protected readonly resource = computed(() =>
    this.resources().find(({ searchPhrases }) => searchPhrases.includes(this.searchPhrase())),
  );
  protected readonly excerpt = computed(() => excerptFor(this.searchPhrase(), this.resource()?.body ?? ''));
}
