import { Component, computed, input } from '@angular/core';
import { RichTextComponent } from '#library/rich-text/rich-text.component';
import { KorvidVideoComponent } from '#library/video/korvid-video.component';
import type { SessionNote } from '#schedule/schedule.records';
import { hasGuidance } from './resource-rules';

/** The coach's note and the advice that comes with a prescription. */
@Component({
  selector: 'app-session-guidance',
  imports: [KorvidVideoComponent, RichTextComponent],
  template: `
    @if (isShown()) {
      @for (note of sessionNotes(); track $index) {
        @if (note?.title) {
          <h3>{{ note.title }}</h3>
        }
        <lib-rich-text [html]="note?.content" />
      }
      @if (explainerVideoUrl(); as url) {
        @defer (on viewport) {
          <lib-korvid-video [url]="url" />
        } @placeholder {
          <div class="video"></div>
        }
      }
    }
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    h3 {
      margin-bottom: var(--s1);
    }
    lib-rich-text {
      color: var(--text-soft);
    }
    lib-rich-text + :is(h3, lib-rich-text) {
      margin-top: var(--s4);
    }
  `,
  host: { '[hidden]': '!isShown()' },
})
export class SessionGuidanceComponent {
  readonly sessionNotes = input<readonly SessionNote[]>();
  readonly explainerVideoUrl = input<string | null>();

  protected readonly isShown = computed(() => hasGuidance(this.sessionNotes()));
}
