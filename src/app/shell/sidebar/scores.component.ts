import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalstorageService } from '#core/session/localstorage.service';

@Component({
  selector: 'app-sidebar-scores',
  imports: [TranslatePipe],
  template: `
    @for (score of scores(); track score.discipline) {
      @let name = 'sidebar.qorScore.' + score.discipline | translate;
      <span class="ring ring-sm" [class]="score.discipline" [title]="name">
        @if (score.value && score.value > 0) {
          <span class="visually-hidden">{{ name }}: </span>{{ score.value }}
        }
      </span>
    }
  `,
  host: { class: 'scores' },
})
export class ScoresComponent {
  private readonly athlete = inject(LocalstorageService).athlete;

  protected readonly scores = computed(() => [
    { discipline: 'swim', value: this.athlete().equalizedSwimQor },
    { discipline: 'bike', value: this.athlete().equalizedBikeQor },
    { discipline: 'run', value: this.athlete().equalizedRunQor },
  ]);
}
