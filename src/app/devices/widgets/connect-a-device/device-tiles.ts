import { type Vendor, vendorsIn } from '../../vendors';

// prettier-ignore
const DeviceTileList = vendorsIn({
  garmin: true, coros: true, rouvy: true, zwift: true, polar: true, fulgaz: true, wahoo: true, applewatch: true,
  strava: true, trainerroad: true, mapmyride: true, suunto: true, fitbit: true, fuelin: true, formswim: true,
});

// prettier-ignore
const RunQorDeviceTileList = vendorsIn({
  garmin: true, coros: true, polar: true, applewatch: true, suunto: true, wahoo: true, mapmyride: true, strava: true,
  rouvy: true, trainerroad: true, fitbit: true, fuelin: true,
  zwift: false, fulgaz: false, formswim: false,
});

/** Returns the vendors to show as tiles. Unlike on the devices screen, only COROS depends on a feature toggle. */
export const tilesFor = (isRunQor: boolean, isCorosOn: boolean): Vendor[] =>
  (isRunQor ? RunQorDeviceTileList : DeviceTileList).filter(({ key }) => key !== 'coros' || isCorosOn);
