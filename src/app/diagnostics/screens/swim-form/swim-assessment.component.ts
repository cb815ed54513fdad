import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalizedNumberPipe } from '#core/language/localized-number.pipe';
import { LocalstorageService } from '#core/session/localstorage.service';
import { datePatternOf } from '#core/time/date-order';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { TimeFormatPipe } from '#library/pipes/time-format.pipe';
import type { SwimFormAssessment } from '../../swim-form/swim-form.records';

@Component({
  selector: 'app-current-swim-assessment',
  imports: [LocalizedDatePipe, LocalizedNumberPipe, TimeFormatPipe, TranslatePipe],
  template: `
    @let test = assessment();
    @let pace = 'Pace' | translate;
    <div class="row">
      <div>
        <h3>{{ 'diagnotics.swimform.currentSwimAssessment' | translate }}</h3>
        <p class="label">{{ 'date' | translate }}: {{ test.assessmentDate | localizedDate: prefDateFormat() }}</p>
      </div>
      @if (score()) {
        <span class="ring ring-sm swim push" title="SwimQor">{{ score() | localizedNumber }}</span>
      }
    </div>
    <table class="table">
      <thead>
        <tr>
          <th>{{ 'distance' | translate }}</th>
          <th>{{ 'time' | translate }}</th>
          <th>{{ pace }}/100</th>
        </tr>
      </thead>
      <tbody>
        @if (test.css400) {
          <tr>
            <td>400{{ yardsOrMeters() }}</td>
            <td>{{ test.css400 | timeFormat }}</td>
            <td>{{ test.css400Pace | timeFormat }}</td>
          </tr>
          <tr>
            <td>200{{ yardsOrMeters() }}</td>
            <td>{{ test.css200 | timeFormat }}</td>
            <td>{{ test.css200Pace | timeFormat }}</td>
          </tr>
        }
        <tr>
          <td>{{ 'diagnotics.swimform.threshold' | translate }}</td>
          <td></td>
          <td>
            <b>{{ test.css | timeFormat }}</b>
          </td>
        </tr>
      </tbody>
    </table>
    @if (test.css400Over200) {
      <p class="label">400 {{ pace }}/200 {{ pace }}: {{ test.css400Over200 | localizedNumber: 3 : 0 }}%</p>
    }
  `,
  styles: ':host { display: block; } .ring { flex: none; }',
})
export class SwimAssessmentComponent {
  private readonly session = inject(LocalstorageService);

  readonly assessment = input.required<SwimFormAssessment>();
  readonly yardsOrMeters = input.required<string>();
  readonly score = input<number>();

  protected readonly prefDateFormat = computed(() =>
    datePatternOf({ prefDateFormat: this.session.athlete().prefDateFormat }),
  );
}
