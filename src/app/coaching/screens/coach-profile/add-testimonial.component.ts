import { Component, input, linkedSignal, output } from '@angular/core';
import { form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { FORM_PARTS } from '#library/field/form-parts';

@Component({
  selector: 'app-add-testimonial',
  imports: [DialogHeadComponent, FORM_PARTS, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal().hide()">
      <h2>{{ 'coachDirectory.testimonials.add' | translate }}</h2>
    </lib-dialog-head>
    <form class="form" [formRoot]="form" (submit)="add()">
      <lib-field hideLabel [label]="'coachDirectory.testimonials.field' | translate">
        <textarea
          cdkFocusInitial
          rows="6"
          [placeholder]="'coachDirectory.testimonials.placeholder' | translate"
          [formField]="form.message"
        ></textarea>
      </lib-field>
      <footer>
        <button type="button" class="btn btn-default" (click)="displayModal().hide()">
          {{ 'action.cancel' | translate }}
        </button>
        <button class="btn btn-primary" [disabled]="!form.message().value()">{{ 'action.add' | translate }}</button>
      </footer>
    </form>
  `,
})
export class AddTestimonialComponent {
  readonly displayModal = input.required<DisplayModal>();
  readonly draft = input('');
  readonly testimonial = output<string>();

  protected readonly form = form(linkedSignal(() => ({ message: this.draft() })));

  protected add(): void {
    this.testimonial.emit(this.form.message().value());
    this.displayModal().hide();
  }
}
