import { inject } from '@angular/core';
import { Subject } from 'rxjs';
import { LocalstorageService } from './localstorage.service';

/**
 * Emits events about the present member. Ignores those that follow from an answer for an earlier member: the page shows
 * another one by now, but would read the earlier one's data.
 */
export class MemberSubject<Event> extends Subject<Event> {
  private readonly session = inject(LocalstorageService);

  override next(event: Event): void {
    if (!this.session.isOvertaken()) super.next(event);
  }
}
