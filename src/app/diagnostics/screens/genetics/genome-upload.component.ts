import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { offeredEndings } from '#core/platform/file-endings';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { GeneticsService } from '../../genetics/genetics.service';

/**
 * A button for choosing a genome file, which is uploaded at once. The parent component shows why an upload has failed.
 */
@Component({
  selector: 'genetics-upload',
  imports: [BusyButtonComponent, IconComponent, TranslatePipe],
  template: `
    <input #chooser type="file" [attr.accept]="endings" hidden (change)="onFileChange(chooser)" />
    <button
      type="button"
      class="btn btn-primary"
      [libBusy]="saving().pending()"
      (click)="saving().clear(); chooser.click()"
    >
      @if (saving().pending()) {
        {{ 'lib.genetics.loading' | translate }}
      } @else {
        <svg appIcon="cloud-upload" /> {{ label() }}
      }
    </button>
  `,
  styles: ':host { display: grid; } .btn { white-space: normal; }',
})
export class GenomeUploadComponent {
  private readonly genetics = inject(GeneticsService);

  readonly saving = input.required<Saving>();
  readonly label = input.required<string>();
  readonly started = output();
  readonly uploaded = output();

  protected readonly endings = offeredEndings('.txt');

  protected onFileChange(chooser: HTMLInputElement): void {
    const file = chooser.files?.[0];
    // Clear the field, so that the same file can be chosen again.
    chooser.value = '';
    if (!file) return;
    this.started.emit();
    this.saving().run(() => this.genetics.uploadFile(file), { done: () => this.uploaded.emit() });
  }
}
