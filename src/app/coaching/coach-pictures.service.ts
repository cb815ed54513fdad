import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiPaths } from '#core/constants/app-constants';
import { ONLY_READS } from '#core/http/api.service';
import { GlobalService } from '#core/http/global.service';
import type { CoachPicture } from './directory.records';

@Service()
export class CoachPicturesService {
  private readonly global = inject(GlobalService);

  getCoachPics(coachId: number): Observable<CoachPicture[]> {
    return this.global
      .httpPost<CoachPicture[] | object | null>(`/athletesvcs/athlete/${ApiPaths.coachPhotos}`, { coachId }, ONLY_READS)
      .pipe(map((pictures) => (Array.isArray(pictures) ? pictures : [])));
  }
}
