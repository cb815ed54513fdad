import { Component, computed, inject, input, model, output, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, finalize, map, type Observable, of, Subject, switchMap, timer } from 'rxjs';
import { DashboardService } from '#coaching/dashboard.service';
import { sameId } from '#core/ids';
import { COMBOBOX_PARTS } from '#library/popup/combobox-parts';
import { OptionListComponent } from '#library/popup/option-list.component';

export interface FoundCoach {
  coachId: number;
  fullName: string;
}

const MOST_ROWS = 20;

/** A field that searches for active coaches by name. Any edit of the text clears the chosen coach. */
@Component({
  selector: 'app-coach-search',
  imports: [COMBOBOX_PARTS, TranslatePipe],
  host: { class: 'dropdown' },
  template: `
    <label #box class="input" [class.is-chosen]="selectedCoach()">
      <input
        #field
        type="text"
        autocomplete="off"
        spellcheck="false"
        aria-autocomplete="list"
        [attr.aria-label]="placeholder()"
        [libCombobox]="list()"
        [placeholder]="placeholder()"
        [disabled]="disabled()"
        (input)="onQueryChange(field.value)"
        (listWanted)="wantsList.set(true)"
        (click)="wantsList.set(true)"
        (blur)="wantsList.set(false)"
      />
      @if (loading() || busy()) {
        <span class="spinner" role="status" [attr.aria-label]="'dialog.pleaseWait' | translate"></span>
      } @else {
        <svg appIcon="user-heart" [class.muted]="!selectedCoach()" />
      }
    </label>
    <ng-template [libPopup]="box" [open]="wantsList() && rows().length > 0" (openChange)="wantsList.set(false)">
      <lib-option-list
        class="menu"
        [attr.aria-label]="placeholder()"
        [rows]="rows()"
        [chosenIndex]="chosenIndex()"
        (pick)="onCoachSelect($event, field)"
      />
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
    }
    .is-chosen > input {
      font-weight: 650;
    }
    .spinner {
      margin: 3px;
    }
  `,
})
export class CoachSearchComponent {
  readonly placeholder = input.required<string>();
  /** How many milliseconds typing must pause before a search starts. */
  readonly waitMs = input(0);
  readonly rowPill = input<string>();
  readonly disabled = input(false);
  /** Whether to show the spinner because the parent component is busy. */
  readonly busy = input(false);
  readonly selectedCoach = model<FoundCoach>();
  readonly searchFailed = output<unknown>();

  private readonly dashboardService = inject(DashboardService);
  private readonly queries = new Subject<string>();
  private readonly coaches = signal<FoundCoach[]>([]);

  protected readonly list = viewChild(OptionListComponent);
  protected readonly loading = signal(false);
  protected readonly wantsList = signal(false);
  protected readonly rows = computed(() =>
    this.coaches().map(({ fullName }) => ({ text: fullName, pill: this.rowPill() })),
  );
  protected readonly chosenIndex = computed(() =>
    this.coaches().findIndex(({ coachId }) => sameId(coachId, this.selectedCoach()?.coachId)),
  );

  constructor() {
    this.queries
      .pipe(
        switchMap((query) => (query.trim() ? timer(this.waitMs()).pipe(switchMap(() => this.search(query))) : of([]))),
        takeUntilDestroyed(),
      )
      .subscribe((coaches) => this.coaches.set(coaches));
  }

  protected onQueryChange(query: string): void {
    if (query !== this.selectedCoach()?.fullName) this.selectedCoach.set(undefined);
    this.wantsList.set(true);
    this.queries.next(query);
  }

  protected onCoachSelect(index: number, field: HTMLInputElement): void {
    const coach = this.coaches()[index]!;
    field.value = coach.fullName;
    this.selectedCoach.set(coach);
    this.wantsList.set(false);
  }

  private search(query: string): Observable<FoundCoach[]> {
    this.loading.set(true);
    return this.dashboardService.getCoaches(query, true).pipe(
      map((coaches) =>
        coaches.slice(0, MOST_ROWS).map(({ coachId, firstName, lastName }) => ({
          coachId,
          fullName: [firstName, lastName].filter(Boolean).join(' '),
        })),
      ),
      catchError((failure: unknown) => {
        this.searchFailed.emit(failure);
        return of([]);
      }),
      finalize(() => this.loading.set(false)),
    );
  }
}
