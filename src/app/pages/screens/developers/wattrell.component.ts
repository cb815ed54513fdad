import { Component } from '@angular/core';

@Component({
  selector: 'app-wattrell',
  host: { class: 'stack', lang: 'en' },
  template: `
    <h1>Wattrell™</h1>
    <div class="card">
      <img
        class="wattrell-graph"
        src="assets/img/svg/wattrell-graph.svg"
        alt="The Wattrell curve: the power that can be held falls as the effort gets longer"
        width="720"
        height="360"
      />
    </div>
  `,
  styles: `
    :host {
      max-width: 800px;
      margin-inline: auto;
      padding-top: var(--s5);
      text-align: center;
    }
    img {
      width: 100%;
      height: auto;
    }
  `,
})
export class WattrellComponent {}
