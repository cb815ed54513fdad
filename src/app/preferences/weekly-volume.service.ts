import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { loadWeeklyVolume, type WeeklyVolume, weeklyVolumeToWire } from './weekly-volume';
import type { WeeklyVolumeRecord } from './weekly-volume.records';

const PATH = '/athletesvcs/member-volume-preference';

@Service()
export class WeeklyVolumeService {
  private readonly api = inject(ApiService);

  /**
   * Returns the chosen volume. If it has an unknown level, the stream fails like a failed request, so that no screen
   * can overwrite the stored choice.
   */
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
