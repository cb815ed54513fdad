import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { PageName } from './page-name';

/** Contains the pages that have no frame. */
@Component({
  selector: 'app-full-screen',
  imports: [RouterOutlet],
  template: '<main tabindex="-1" [attr.aria-label]="name.text()"><router-outlet /></main>',
  styles: 'main { outline: 0; }',
})
export class FullScreenComponent {
  protected readonly name = inject(PageName);
}
