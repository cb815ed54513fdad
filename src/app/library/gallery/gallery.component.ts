/*
 * Builds one card per entry of the list of sections and creates the entry's component inside it,
 * without passing it any input. The radio buttons above the cards call the translation service,
 * and the service's language signal decides which button is checked. The sections keep their own
 * sample state, so the page holds none. Its `.samples` style reaches into the sections through
 * `::ng-deep`, because they use that class without defining it.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { SUPPORTED_LANGUAGE_CODES } from '#core/constants/app-constants';
import { TranslationService } from '#core/language/translation.service';
import { SECTIONS } from './sections';

/** Shows every widget in each of its states. It is for developers, so the sample texts aren't translated. */
@Component({
  selector: 'lib-gallery',
  imports: [NgComponentOutlet],
  template: `
    <header class="row">
      <h1>Widget gallery</h1>
      <div class="segmented push" role="radiogroup" aria-label="Language">
        @for (language of languages; track language) {
          <label>
            <input
              type="radio"
              name="gallery-language"
              [checked]="language === texts.language()"
              (change)="texts.preview(language)"
            />
            {{ language }}
          </label>
        }
      </div>
    </header>
    @for (section of sections; track section.title) {
      <section class="card stack" [attr.aria-label]="section.title">
        <h2>{{ section.title }}</h2>
        <ng-container *ngComponentOutlet="section.component" />
      </section>
    }
  `,
  styles: `
    :host {
      max-width: 880px;
      padding-top: var(--s5);
    }
    header,
    :host ::ng-deep .samples {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--s3);
    }
    .segmented {
      max-width: 160px;
      background: var(--pressed);
    }
  `,
  host: { class: 'page stack' },
})
export class GalleryComponent {
  protected readonly texts = inject(TranslationService);
  protected readonly languages = SUPPORTED_LANGUAGE_CODES;
  /**
   * The template tracks the cards by title, so two entries must not share one.
   */
  protected readonly sections = SECTIONS;
}
