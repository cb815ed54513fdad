import { Component, signal } from '@angular/core';
import { LocalizedNumberPipe } from '#core/language/localized-number.pipe';
import { MemberDatePipe } from '#core/time/member-date';
import { KorvidTimePipe } from '../../pipes/korvid-time.pipe';
import { ReplacePipe } from '../../pipes/replace.pipe';
import { TimeFormatPipe } from '../../pipes/time-format.pipe';

@Component({
  selector: 'lib-pipes-section',
  imports: [KorvidTimePipe, LocalizedNumberPipe, MemberDatePipe, ReplacePipe, TimeFormatPipe],
  template: `
    <label class="field">
      <b>Seconds, or a time text</b>
      <span class="input"><input #field [value]="text()" (input)="text.set(field.value)" /></span>
    </label>
    <div>
      @for (format of formats; track format) {
        <p>
          korvidTime "{{ format }}": <b>{{ text() | korvidTime: format }}</b>
        </p>
      }
      <p>
        timeFormat: <b>{{ text() | timeFormat }}</b>
      </p>
      <p>
        replace ":" by "h": <b>{{ text() | replace: ':' : 'h' }}</b>
      </p>
      <p>
        memberDate "long": <b>{{ '2026-03-05' | memberDate: 'long' }}</b>
      </p>
      <p>
        localizedNumber 1: <b>{{ 12345.67 | localizedNumber: 1 }}</b>
      </p>
    </div>
  `,
  host: { class: 'stack' },
})
export class PipesSection {
  protected readonly formats = ['hh:mm:ss', 'hh:mm', 'mm:ss'];
  protected readonly text = signal('01:05:30');
}
