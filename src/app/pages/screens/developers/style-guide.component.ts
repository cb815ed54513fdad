import { Component } from '@angular/core';

/** A page for developers with a single button. All widgets are in the gallery, which only the development build has. */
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
