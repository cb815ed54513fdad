import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '../http/api.service';

@Service()
export class AdminMemberService {
  private readonly api = inject(ApiService);

  /** Emits "success" if the request was accepted. The member stays signed in. */
  requestAccountDeletion(memberId: number): Observable<string> {
    return this.api.post(`/korvidSvcs/admin/member/requestAccountDeletion/${memberId}`, null);
  }
}
