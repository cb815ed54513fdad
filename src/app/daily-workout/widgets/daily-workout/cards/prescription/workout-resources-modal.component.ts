import { Component, computed, input } from '@angular/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { KorvidVideoComponent } from '#library/video/korvid-video.component';
import type { WorkoutResource } from '#schedule/schedule.records';
import { excerptFor } from './resource-rules';

/** Explains a drill or a term of the prescription, in a video or in words. */
@Component({
  selector: 'app-workout-resources-modal',
  imports: [DialogHeadComponent, KorvidVideoComponent],
  template: `
    <lib-dialog-head (close)="displayModal().hide()">
      <h2>{{ resource()?.title }}</h2>
    </lib-dialog-head>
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
