import { Component, input, output, signal } from '@angular/core';
import { form, required } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { checkForm } from '#core/http/saving';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { TimeFormatMaskDirective } from '#library/time-format-mask/time-format-mask.directive';
import { KorvidTimepickerComponent } from '#library/timepicker/korvid-timepicker.component';
import type { NewSessionInput } from '#schedule/schedule-request.records';
import { writeSessionTime } from '#schedule/session-time';
import { plannedSecondsOf, plannedTimeFault } from '#schedule/planned-time';

/** The form in which an athlete enters a new session. The caller saves it, and then closes the dialog. */
@Component({
  selector: 'app-add',
  imports: [DialogHeadComponent, FORM_PARTS, KorvidTimepickerComponent, TimeFormatMaskDirective, TranslatePipe],
  templateUrl: './add.component.html',
  styles: '[role=group] { gap: var(--s3); }',
})
export class AddComponent {
  readonly displayModal = input<DisplayModal>();
  readonly isSaving = input(false);
  readonly session = output<NewSessionInput>();

  protected readonly disciplines = ['swim', 'bike', 'run', 'strength'];
  protected readonly locations = ['Current', 'Home'];
  protected readonly parts = [
    { name: 'warmUp', label: 'Warmup' },
    { name: 'mainSet', label: 'Main Set' },
    { name: 'coolDown', label: 'Cool Down' },
  ] as const;

  private readonly entries = signal({
    sessionType: '',
    location: '',
    indoor: false,
    time: null as Date | null,
    planned: '',
    sessionDetail: { warmUp: '', mainSet: '', coolDown: '' },
  });
  protected readonly form = form(this.entries, (path) => {
    required(path.sessionType);
    required(path.location);
    required(path.time);
    required(path.planned, { message: 'validation.plannedTimeRequired' });
    rule(path.planned, plannedTimeFault);
    required(path.sessionDetail.mainSet);
    rule(path.sessionDetail.mainSet, (text) => !text.trim() && 'error.requiredField');
  });

  protected save(): void {
    if (!checkForm(this.form)) return;
    const { time, planned, ...asEntered } = this.entries();
    this.session.emit({ ...asEntered, sessionTime: writeSessionTime(time!), plannedTotal: plannedSecondsOf(planned)! });
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }
}
