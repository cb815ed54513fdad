import { afterRenderEffect, Component, type ElementRef, input, viewChild } from '@angular/core';
import { encode } from 'uqr';
import { IconComponent } from '#core/icons/icon.component';
import { LogoComponent } from '#core/icons/logo.component';
import { CopyToClipboardComponent } from '#library/copy-to-clipboard/copy-to-clipboard.component';
import { HelpButtonComponent } from '../../help-button.component';

const MODULE_PIXELS = 4;
const QUIET_MODULES = 4;

function drawQrCode(canvas: HTMLCanvasElement, text: string): void {
  const { data, size } = encode(text, { ecc: 'M', border: QUIET_MODULES });
  canvas.width = canvas.height = size * MODULE_PIXELS;
  const pen = canvas.getContext('2d');
  if (!pen) return;
  pen.scale(MODULE_PIXELS, MODULE_PIXELS);
  data.forEach((row, y) =>
    row.forEach((isDark, x) => {
      pen.fillStyle = isDark ? 'black' : 'white';
      pen.fillRect(x, y, 1, 1);
    }),
  );
}

@Component({
  selector: 'app-coach-resource-item',
  imports: [CopyToClipboardComponent, HelpButtonComponent, IconComponent, LogoComponent],
  template: `
    <div class="row">
      <h3>{{ product() }} Sign-Up Link</h3>
      <app-help-button class="push" icon="info-circle" placement="left" [text]="tooltipText()" />
    </div>
    <div class="well">
      <svg appLogo [class.run]="product() === 'RunQor'" />
      <lib-copy-to-clipboard [label]="url()" [valueToCopy]="url()" [confirmationMs]="1500" />
    </div>
    <div class="accordion">
      <details>
        <summary>QR Code<svg appIcon="chevron-down" /></summary>
        <canvas #code role="img" [title]="url()"></canvas>
      </details>
    </div>
  `,
  styles: `
    :host {
      display: block;
      padding-top: var(--s4);
    }
    .well {
      margin-top: var(--s2);
    }
    .well > svg {
      flex: none;
      width: 23px;
      height: 23px;
      fill: var(--c, var(--hv-branding-background-color));
    }
    lib-copy-to-clipboard {
      flex: 1;
      min-width: 0;
    }
    lib-copy-to-clipboard ::ng-deep > :first-child {
      flex: 1;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    canvas {
      display: block;
      margin-inline: auto;
      image-rendering: pixelated;
    }
  `,
})
export class CoachResourceItemComponent {
  readonly product = input.required<string>();
  readonly url = input.required<string>();
  readonly tooltipText = input.required<string>();

  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('code');

  constructor() {
    afterRenderEffect(() => drawQrCode(this.canvas().nativeElement, this.url()));
  }
}
