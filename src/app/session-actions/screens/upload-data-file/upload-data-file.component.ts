import { Component, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { offeredEndings } from '#core/platform/file-endings';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

/** Asks for an activity file on the device. Only the back end checks the file's content. */
@Component({
  selector: 'app-upload-data-file',
  imports: [DialogHeadComponent, IconComponent, TranslatePipe],
  template: `
    @let isMissing = isTouched() && !selectedFile();
    <lib-dialog-head (close)="closeModal()">
      <h2>{{ 'uploadFile.title' | translate }}</h2>
    </lib-dialog-head>
    <div class="field" [class.has-error]="isMissing">
      <div class="input">
        <input
          #chooser
          type="file"
          [attr.accept]="endings"
          [attr.aria-label]="'uploadFile.dataFile' | translate"
          (change)="fileChangeEvent(chooser)"
          (cancel)="isTouched.set(true)"
        />
        @if (selectedFile(); as file) {
          <span class="name">{{ file.name }}</span>
          <svg appIcon="circle-check" class="push" />
        } @else {
          <span class="placeholder">{{ 'uploadFile.clickToUpload' | translate }}</span>
        }
      </div>
      @if (isMissing) {
        <p class="error" role="alert">{{ 'validation.enterValidFile' | translate }}</p>
      }
    </div>
    <footer>
      <button type="button" class="btn btn-default" (click)="closeModal()">{{ 'action.cancel' | translate }}</button>
      <button type="button" class="btn btn-primary" [disabled]="!selectedFile()" (click)="decision(selectedFile()!)">
        {{ uploadCaption().toLowerCase() | translate }}
      </button>
    </footer>
  `,
  styles: `
    input {
      z-index: 1;
      width: 100%;
    }
    .name {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    .name + svg {
      color: var(--success);
    }
  `,
})
export class UploadDataFileComponent {
  /** The caption of the upload button. In lower case, it is the message key for the translated caption. */
  readonly uploadCaption = input('Upload');
  readonly displayModal = input<DisplayModal>();
  readonly file = output<File>();

  protected readonly endings = offeredEndings('.tcx, .fit');
  protected readonly selectedFile = signal<File | null>(null);
  protected readonly isTouched = signal(false);

  /** Stores the chosen file. Some browsers report a cancelled dialog as an empty choice, which changes nothing. */
  protected fileChangeEvent({ files }: HTMLInputElement): void {
    this.selectedFile.update((earlier) => files?.[0] ?? earlier);
  }

  protected decision(file: File): void {
    this.file.emit(file);
    this.closeModal();
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }
}
