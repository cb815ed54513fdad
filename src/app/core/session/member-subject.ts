import { inject } from '@angular/core';
import { Subject } from 'rxjs';
import { LocalstorageService } from './localstorage.service';

/**
 * Tells whatever is on show that something has happened to its member. An answer that came after its member had gone
 * tells nobody: the page by now is another's, and would read as the former.
 */
export class MemberSubject<Event> extends Subject<Event> {
  private readonly session = inject(LocalstorageService);

  override next(event: Event): void {
    if (!this.session.isOvertaken()) super.next(event);
  }
}
