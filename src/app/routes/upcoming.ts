import type { Data, Route } from '@angular/router';

/** A route whose screen is still to come. The topic is a key below "upcoming.topic". */
export function upcoming(path: string, topic: string, data: Data = {}): Route {
  return {
    path,
    data: { topic, ...data },
    loadComponent: () =>
      import('#pages/screens/upcoming-page/upcoming-page.component').then((m) => m.UpcomingPageComponent),
  };
}
