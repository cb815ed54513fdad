import { Component } from '@angular/core';

/** For developers. The whole kit is in the gallery of the development build. */
@Component({
  selector: 'app-style-guide',
  host: { class: 'page', lang: 'en' },
  template: `<button type="submit" class="btn btn-primary btn-block">Default Button</button>`,
  styles: `
    :host {
      display: block;
      padding-top: var(--s5);
    }
  `,
})
export class StyleGuideComponent {}
