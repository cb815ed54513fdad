import { type DeviceVendorKey, type Vendor, vendorNamed } from '../../vendors';

// prettier-ignore
const DeviceTileList: DeviceVendorKey[] = [
  'garmin', 'coros', 'rouvy', 'zwift', 'polar', 'fulgaz', 'wahoo', 'applewatch', 'strava', 'trainerroad', 'mapmyride',
  'suunto', 'fitbit', 'fuelin', 'formswim',
];

// prettier-ignore
const RunQorDeviceTileList: DeviceVendorKey[] = [
  'garmin', 'coros', 'polar', 'applewatch', 'suunto', 'wahoo', 'mapmyride', 'strava', 'rouvy', 'trainerroad', 'fitbit',
  'fuelin',
];

/** Unlike the rows of the devices screen, only the tile of COROS depends on a feature. */
export const tilesFor = (isRunQor: boolean, isCorosOn: boolean): Vendor[] =>
  (isRunQor ? RunQorDeviceTileList : DeviceTileList)
    .filter((key) => key !== 'coros' || isCorosOn)
    .map((key) => vendorNamed(key)!);
