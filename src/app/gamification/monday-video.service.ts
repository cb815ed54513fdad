import { computed, ErrorHandler, inject, Service } from '@angular/core';
import { map, type Observable, retry, type Subscription, tap } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { Freshness } from '#core/http/freshness';
import { memberSignal } from '#core/session/member-signal';
import type { Day } from '#core/time/days';
import type { MondayMotivationVideo } from './notification.records';

const PATH = '/athletesvcs/monday-motivational-videos';

function withVideo(videos: MondayMotivationVideo[], video: MondayMotivationVideo): MondayMotivationVideo[] {
  return videos.some(({ mondayDate }) => mondayDate === video.mondayDate) ? videos : [...videos, video];
}

@Service()
export class MondayVideoService {
  private readonly api = inject(ApiService);
  private readonly freshness = inject(Freshness);
  private readonly errors = inject(ErrorHandler);
  private readonly listed = memberSignal<MondayMotivationVideo[]>([]);
  private readonly added = memberSignal<MondayMotivationVideo[]>([]);

  /** The videos for the weeks that were last requested, then those added by `addMondayVideoToList`. */
  readonly $mondayVideos = computed(() => this.added().reduce(withVideo, this.listed()));

  getMondayMotivationVideo(mondayDate: Day): Observable<MondayMotivationVideo | undefined> {
    return this.api
      .read<MondayMotivationVideo | null>(PATH, { query: { mondayDate } })
      .pipe(map((video) => (video?.url ? video : undefined)));
  }

  /** Fails if the answer contains no list. */
  getSeveralMondayMotivationVideo(mondayDates: Day[]): Observable<MondayMotivationVideo[]> {
    return this.api
      .read<MondayMotivationVideo[]>(PATH, { query: { mondayDates: mondayDates.join(',') } })
      .pipe(map((videos) => [...videos]));
  }

  /** Adds a video to `$mondayVideos`. It stays there when the other videos are loaded again. */
  addMondayVideoToList(video: MondayMotivationVideo): void {
    this.added.update((videos) => withVideo(videos, video));
  }

  /** Replaces the videos of the weeks. After a failure, tries again until the returned subscription is ended. */
  getNewMondayVideos(mondayDates: Day[]): Subscription {
    return this.getSeveralMondayMotivationVideo(mondayDates)
      .pipe(
        tap({ error: (failure: unknown) => this.errors.handleError(failure) }),
        retry({ delay: () => this.freshness.mayBeOld }),
      )
      .subscribe((videos) => this.listed.set(videos));
  }
}
