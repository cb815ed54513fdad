import { inject } from '@angular/core';
import { Subject } from 'rxjs';
import { LocalstorageService } from './localstorage.service';

/**
 * Emits events about the present member. Ignores events that follow from an answer for an earlier member: code that
 * reacts to them would read the earlier member's data, although the page shows another member by now.
 */
export class MemberSubject<Event> extends Subject<Event> {
  private readonly session = inject(LocalstorageService);

  override next(event: Event): void {
    if (!this.session.isOvertaken()) super.next(event);
  }
}
