import { environment } from '#environment';
import { loadScript } from './load-script';

/** A party that only watches: it is started once and asked nothing. */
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
