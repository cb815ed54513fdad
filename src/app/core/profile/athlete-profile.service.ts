import { computed, inject, Service } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { catchError, map, type Observable, of, startWith, switchMap, tap, throwError } from 'rxjs';
import { ApiService } from '../http/api.service';
import { isAnswerLost } from '../http/failures';
import { Freshness } from '../http/freshness';
import { LocalstorageService } from '../session/localstorage.service';
import { UserProfileService } from './user-profile.service';

const IMAGES = '/athletesvcs/file/image/member';

/** Loads and uploads the athletes' pictures. */
@Service()
export class AthleteProfileService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);
  private readonly freshness = inject(Freshness);
  private readonly pictureChanged = inject(UserProfileService).pictureChanged;

  private readonly athleteOnShow = computed(() => (this.session.isCoachLogin() ? undefined : this.session.memberId()));
  private readonly image = rxResource({
    params: this.athleteOnShow,
    stream: ({ params }) =>
      this.pictureChanged.pipe(
        startWith(undefined),
        switchMap(() =>
          this.getAthleteProfileImage(params).pipe(
            // An error from the back end may mean that there is no picture. Ask again only if the answer was lost.
            catchError((failure: unknown) => (isAnswerLost(failure) ? throwError(() => failure) : of(undefined))),
            this.freshness.withStandIn<string | undefined>(() => undefined),
          ),
        ),
      ),
  });

  /** The small picture of the present athlete. It is loaded once for all components, and again after every upload. */
  readonly ownImage = this.image.value.asReadonly();

  /** Emits an object URL for an image element, or undefined if the member has no picture. */
  getAthleteProfileImage(memberId: number, imageType: 'small' | 'large' = 'small'): Observable<string | undefined> {
    return this.api
      .download('GET', `${IMAGES}/${memberId}`, null, { query: { imageType } })
      .pipe(map(({ body }) => (body?.size ? URL.createObjectURL(body) : undefined)));
  }

  uploadAthleteProfileImage(file: File): Observable<unknown> {
    const form = new FormData();
    form.set('file', file);
    return this.api.send('POST', `${IMAGES}/upload`, form).pipe(tap(() => this.pictureChanged.next()));
  }
}
