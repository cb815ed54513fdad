import type { DeviceConnection } from '#core/profile/account.records';
import type { FeatureToggle } from '#core/profile/feature-toggle.records';
import type { SegmentType } from '#core/profile/profile.records';

export const DeviceVendorId = {
  GARMIN: 1,
  POLAR: 2,
  NO_DEVICE: 3,
  STRAVA: 4,
  GARMIN_HEALTH: 5,
  GARMIN_TRAINING: 8,
  MAP_MY_RIDE: 9,
  WAHOO: 12,
  SUUNTO: 14,
  FITBIT: 17,
  ZWIFT: 19,
  COROS: 20,
} as const;

/** Paths of pages in the stand-in back end. They take the place of the platforms' and the partner apps' own pages. */
export const CONSENT_PAGE = '/athletesvcs/athlete/device/oauthConfirm';
export const PARTNER_PAGE = '/athletesvcs/athlete/device/partner';

export type DeviceVendorKey = keyof typeof TABLE;
/**
 * The platforms that are connected from this application. Keep further data about them in a `Record<PlatformKey, …>`,
 * so that the compiler reports what a new platform lacks.
 */
export type PlatformKey = {
  [Key in DeviceVendorKey]: (typeof TABLE)[Key] extends { exchange: Exchange } ? Key : never;
}[DeviceVendorKey];

interface Named {
  /** The name that members see. */
  name: string;
  /** The name that the back end uses in a connection, such as "AppleWatch". */
  wireName: string;
  /** The disciplines for which the vendor can be the primary data source. */
  segments: readonly SegmentType[];
  /** The feature toggle that must be on for the vendor to have a row on the devices screen. */
  rowToggle?: FeatureToggle;
}

export interface Platform extends Named {
  key: PlatformKey;
  exchange: Exchange;
  partner?: undefined;
}

/** An app that is connected in the partner's own settings. */
export interface PartnerApp extends Named {
  key: Exclude<DeviceVendorKey, PlatformKey>;
  exchange?: undefined;
  partner: Partner;
}

export type Vendor = Platform | PartnerApp;

/** The authorisation exchange that connects a platform. */
export interface Exchange {
  id: number;
  protocol: 'oauth1' | 'oauth2';
  /** Whether the platform's code must be sent with the `codeVerifier` that the back end returned at the start. */
  needsCodeVerifier?: boolean;
  /** The string with which the platform's OAuth states begin. Garmin's three connections share one. */
  stateStart: string;
}

export interface Partner {
  /** The vendor's id in the stand-in back end. The application itself doesn't use it. */
  id: number;
  /** The message key for the text that explains how to connect the app. */
  info: string;
  /** The environment setting with the URL of the partner's page. */
  setting: `${'QOR_CONNECT' | 'ROUVY' | 'FULGAZ' | 'TRAINERROAD' | 'FUELIN' | 'FORM'}_URL`;
}

type Row = Omit<Named, 'wireName'> & { wireName?: string } & ({ exchange: Exchange } | { partner: Partner });

export const SEGMENTS: readonly SegmentType[] = ['SWIM', 'BIKE', 'RUN'];
const ON_LAND: readonly SegmentType[] = ['BIKE', 'RUN'];
export const ZWIFT_TOGGLE = 'ZWIFT-CONNECTION';

const garmin = (id: number): Exchange => ({ id, protocol: 'oauth1', stateStart: 'garmin' });
const oauth2 = (id: number, stateStart: string): Exchange => ({ id, protocol: 'oauth2', stateStart });
const partner = (id: number, text: string, setting: Partner['setting']): Partner => ({
  id,
  info: `connections.info.${text}`,
  setting,
});
const Id = DeviceVendorId;

const TABLE = {
  garmin: { name: 'Garmin', segments: SEGMENTS, exchange: garmin(Id.GARMIN) },
  coros: { name: 'COROS', segments: SEGMENTS, exchange: oauth2(Id.COROS, 'corosAdd'), rowToggle: 'COROS-CONNECTION' },
  applewatch: {
    name: 'Qor Connect',
    wireName: 'AppleWatch',
    segments: SEGMENTS,
    partner: partner(101, 'appleWatch', 'QOR_CONNECT_URL'),
  },
  rouvy: { name: 'ROUVY', segments: ON_LAND, partner: partner(102, 'rouvy', 'ROUVY_URL') },
  zwift: { name: 'Zwift', segments: ON_LAND, exchange: oauth2(Id.ZWIFT, 'zwiftAdd'), rowToggle: ZWIFT_TOGGLE },
  polar: { name: 'Polar', segments: SEGMENTS, exchange: oauth2(Id.POLAR, 'polarAdd') },
  fulgaz: {
    name: 'FulGaz',
    segments: ['BIKE'],
    partner: partner(103, 'fulGaz', 'FULGAZ_URL'),
    rowToggle: 'FULGAZ-CONNECTION',
  },
  wahoo: { name: 'Wahoo', segments: SEGMENTS, exchange: oauth2(Id.WAHOO, 'wahooAdd') },
  strava: { name: 'Strava', segments: SEGMENTS, exchange: oauth2(Id.STRAVA, 'stravaAdd') },
  trainerroad: {
    name: 'TrainerRoad',
    wireName: 'trainer_road',
    segments: ON_LAND,
    partner: partner(104, 'trainerRoad', 'TRAINERROAD_URL'),
  },
  mapmyride: {
    name: 'MapMyRide',
    wireName: 'Under Armour',
    segments: SEGMENTS,
    exchange: oauth2(Id.MAP_MY_RIDE, 'mmrAdd'),
  },
  suunto: {
    name: 'Suunto',
    segments: SEGMENTS,
    exchange: oauth2(Id.SUUNTO, 'suuntoAdd'),
    rowToggle: 'SUUNTO_DEVICE_INT',
  },
  fitbit: {
    name: 'Fitbit',
    segments: ['RUN'],
    exchange: { ...oauth2(Id.FITBIT, 'fitbitAdd'), needsCodeVerifier: true },
  },
  fuelin: {
    name: 'Fuelin',
    segments: [],
    partner: partner(105, 'fuelin', 'FUELIN_URL'),
    rowToggle: 'FUELIN-CONNECTION',
  },
  formswim: { name: 'FORM', segments: ['SWIM'], partner: partner(106, 'form', 'FORM_URL') },
  garminhealth: {
    name: 'Garmin Health',
    wireName: 'GarminHealth',
    segments: SEGMENTS,
    exchange: garmin(Id.GARMIN_HEALTH),
  },
  garmintraining: {
    name: 'Garmin Training',
    wireName: 'GarminTraining',
    segments: SEGMENTS,
    exchange: garmin(Id.GARMIN_TRAINING),
  },
} satisfies Record<string, Row>;

export const VENDORS = Object.entries<Row>(TABLE).map(([key, row]) => ({
  key,
  wireName: row.name,
  ...row,
})) as readonly Vendor[];

/** The rows of the devices screen, in their order. Garmin's three connections share one row. */
export const LISTED_VENDORS = VENDORS.filter(({ key }) => key !== 'garminhealth' && key !== 'garmintraining');

const plain = (name: string) => name.toLowerCase().replaceAll(/[^a-z\d]/g, '');

/**
 * Finds a vendor by any spelling of its key, its name or the back end's name. Use this instead of comparing such names.
 */
export function vendorNamed(spelling: string | null | undefined): Vendor | undefined {
  const wanted = plain(spelling ?? '');
  return VENDORS.find(({ key, name, wireName }) => [key, name, wireName].map(plain).includes(wanted));
}

/** The vendors with a row or tile of their own. Garmin's two further connections have none. */
type ListedKey = Exclude<DeviceVendorKey, 'garminhealth' | 'garmintraining'>;

/** Returns the vendors whose value is `true`, in the order of the record. The compiler reports a missing vendor. */
export const vendorsIn = (list: Record<ListedKey, boolean>): Vendor[] =>
  (Object.keys(list) as ListedKey[]).filter((key) => list[key]).map((key) => vendorNamed(key)!);

/** Returns the name that members see for a vendor, given the back end's name. */
export const displayNameOf = (spelling: string): string => vendorNamed(spelling)?.name ?? spelling;

export const PLATFORMS = VENDORS.filter((vendor) => vendor.exchange !== undefined);

export const platformWithId = (id: number | string): Platform | undefined =>
  PLATFORMS.find(({ exchange }) => exchange.id === Number(id));

export const connectionTo = (connections: readonly DeviceConnection[], key: DeviceVendorKey) =>
  connections.find(({ vendor }) => vendorNamed(vendor?.name)?.key === key);

/** A connection that can be chosen as a discipline's primary data source. */
export interface DataSource {
  vendor: Vendor;
  deviceId: number;
}

// prettier-ignore
const ORDER_OF_CHOICE = vendorsIn({
  strava: true, garmin: true, polar: true, suunto: true, applewatch: true, trainerroad: true, rouvy: true, wahoo: true,
  mapmyride: true, fulgaz: true, fitbit: true, formswim: true, coros: true, zwift: true,
  fuelin: false,
});

/** Whether a vendor can be the discipline's primary data source. `isZwiftOn` is the state of `ZWIFT_TOGGLE`. */
export function canBeSource(vendor: Vendor | undefined, segment: SegmentType, isZwiftOn: boolean): boolean {
  return !!vendor?.segments.includes(segment) && (vendor.key !== 'zwift' || isZwiftOn);
}

/**
 * Returns the connections that can be the discipline's primary data source, in the order of the menu. A connection
 * without a device is omitted, since it has no id to save.
 */
export function sourcesFor(
  segment: SegmentType,
  connections: readonly DeviceConnection[] | null | undefined,
  isZwiftOn: boolean,
): DataSource[] {
  return ORDER_OF_CHOICE.flatMap((vendor) => {
    const device = connectionTo(connections ?? [], vendor.key)?.devices?.[0];
    return device && canBeSource(vendor, segment, isZwiftOn) ? [{ vendor, deviceId: Number(device.id) }] : [];
  });
}
