export interface Coordinates {
  latitude: number;
  longitude: number;
}

const TIMEOUT_MS = 5000;

/** Where the device is; null when it cannot or may not tell within five seconds. Never fails. */
export function devicePosition(): Promise<Coordinates | null> {
  return new Promise((resolve) => {
    if (!navigator.geolocation) return resolve(null);
    // The browser's own time-out does not run while it waits for the member's permission.
    setTimeout(() => resolve(null), TIMEOUT_MS);
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => resolve({ latitude, longitude }),
      () => resolve(null),
      { enableHighAccuracy: false, timeout: TIMEOUT_MS, maximumAge: 0 },
    );
  });
}
