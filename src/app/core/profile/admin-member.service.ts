import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '../http/api.service';

@Service()
export class AdminMemberService {
  private readonly api = inject(ApiService);

  /** Answers "success" when the request was taken. The member stays signed in. */
  requestAccountDeletion(memberId: number): Observable<string> {
    return this.api.post(`/korvidSvcs/admin/member/requestAccountDeletion/${memberId}`, null);
  }
}
