import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { loadWeeklyVolume, type WeeklyVolume, weeklyVolumeToWire } from './weekly-volume';
import type { WeeklyVolumeRecord } from './weekly-volume.records';

const PATH = '/athletesvcs/member-volume-preference';

@Service()
export class WeeklyVolumeService {
  private readonly api = inject(ApiService);

  /** Fails like a request if the stored choice names an unknown level, so that nothing is saved over it. */
  getWeeklyVolume(): Observable<WeeklyVolume> {
    return this.api.request<WeeklyVolumeRecord>('GET', PATH).pipe(
      map((stored) => {
        const volume = loadWeeklyVolume(stored);
        if (!volume) throw new Error('The stored weekly volume names an unknown level.');
        return volume;
      }),
    );
  }

  updateWeeklyVolume(volume: WeeklyVolume): Observable<unknown> {
    return this.api.send('POST', PATH, weeklyVolumeToWire(volume));
  }
}
