import { computed, inject, Service } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map, type Observable } from 'rxjs';
import { answerOf } from '#core/http/answer-of';
import { ApiService } from '#core/http/api.service';
import { LocalstorageService } from '#core/session/localstorage.service';

@Service()
export class AthleteProfileService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);

  private readonly athleteOnShow = computed(() => (this.session.isCoachLogin() ? undefined : this.session.memberId()));
  private readonly image = rxResource({
    params: this.athleteOnShow,
    stream: ({ params }) => this.getAthleteProfileImage(params),
  });

  /** The small picture of the athlete on show, fetched once for all who show it. */
  readonly ownImage = answerOf(this.image);

  /** Delivers a local address for an image element, or nothing when the member has no picture. */
  getAthleteProfileImage(memberId: number, imageType: 'small' | 'large' = 'small'): Observable<string | undefined> {
    return this.api
      .download('GET', `/athletesvcs/file/image/member/${memberId}`, null, { query: { imageType } })
      .pipe(map(({ body }) => (body?.size ? URL.createObjectURL(body) : undefined)));
  }
}
