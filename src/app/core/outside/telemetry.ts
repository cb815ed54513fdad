import { environment } from '#environment';
import { loadScript } from './load-script';

/** A third-party service that only observes the application, such as one that records sessions. It is started once. */
export interface Watcher {
  start(): void;
}

function watcher(script: string, attributes?: Record<string, string>): Watcher {
  return {
    start() {
      if (script) loadScript(script, attributes).catch((failure) => console.warn(String(failure)));
    },
  };
}

export const monitoring = watcher(environment.MONITORING_SCRIPT);

export const sessionRecording = watcher(environment.RECORDING_SCRIPT, {
  'data-org': environment.RECORDING_ORGANISATION,
});
export const tagManager = watcher(environment.TAG_MANAGER_SCRIPT);

/** Reports the visit with the application's origin, but not the page's address, which can contain a token. */
export const trackingPixel: Watcher = {
  start() {
    const src = environment.TRACKING_PIXEL_URL;
    if (src) Object.assign(new Image(), { referrerPolicy: 'strict-origin', src });
  },
};
