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

/** The back end's own pages, which stand in for those of the platforms and of the partner apps. */
export const CONSENT_PAGE = '/athletesvcs/athlete/device/oauthConfirm';
export const PARTNER_PAGE = '/athletesvcs/athlete/device/partner';

export type DeviceVendorKey = keyof typeof TABLE;
/**
 * The platforms that are connected from here. What each of them needs elsewhere is a full record over these keys, so
 * that the compiler names whatever a new row lacks.
 */
export type PlatformKey = {
  [Key in DeviceVendorKey]: (typeof TABLE)[Key] extends { exchange: Exchange } ? Key : never;
}[DeviceVendorKey];

interface Named {
  /** As members read it. */
  name: string;
  /** As the back end spells it in a connection. */
  wireName: string;
  /** The disciplines whose primary data source it can be. */
  segments: readonly SegmentType[];
  /** The devices screen has its row only while this feature is on. */
  rowToggle?: FeatureToggle;
}

export interface Platform extends Named {
  key: PlatformKey;
  exchange: Exchange;
  partner?: undefined;
}

/** Connected from the partner's own side. */
export interface PartnerApp extends Named {
  key: Exclude<DeviceVendorKey, PlatformKey>;
  exchange?: undefined;
  partner: Partner;
}

export type Vendor = Platform | PartnerApp;

/** How a platform is connected from here. */
export interface Exchange {
  id: number;
  protocol: 'oauth1' | 'oauth2';
  /** The code counts only together with the verifier that the back end gave at the start. */
  needsCodeVerifier?: boolean;
  /** Every state of an exchange with this vendor begins so. The three of Garmin share theirs. */
  stateStart: string;
}

export interface Partner {
  /** The vendor's id in our own back end. The application never sends it. */
  id: number;
  /** The key of the text that says where to find the product in the partner's settings. */
  info: string;
  /** The setting with the address of the partner's page. */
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

/** The rows of the devices screen, in their order. Garmin's row stands for all three of its connections. */
export const LISTED_VENDORS = VENDORS.filter(({ key }) => key !== 'garminhealth' && key !== 'garmintraining');

const plain = (name: string) => name.toLowerCase().replaceAll(/[^a-z\d]/g, '');

/** Finds a vendor by any spelling: its key, its name or the back end's. Never compare such names in another way. */
export function vendorNamed(spelling: string | null | undefined): Vendor | undefined {
  const wanted = plain(spelling ?? '');
  return VENDORS.find(({ key, name, wireName }) => [key, name, wireName].map(plain).includes(wanted));
}

/** Garmin's further connections have no row or tile of their own. */
type ListedKey = Exclude<DeviceVendorKey, 'garminhealth' | 'garmintraining'>;

/** The vendors of a list, in the order of its record. The compiler misses whoever is not there; false leaves one out. */
export const vendorsIn = (list: Record<ListedKey, boolean>): Vendor[] =>
  (Object.keys(list) as ListedKey[]).filter((key) => list[key]).map((key) => vendorNamed(key)!);

/** What members read for a name of the back end's. */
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

/** `isZwiftOn` is the member's feature `ZWIFT_TOGGLE`. */
export function canBeSource(vendor: Vendor | undefined, segment: SegmentType, isZwiftOn: boolean): boolean {
  return !!vendor?.segments.includes(segment) && (vendor.key !== 'zwift' || isZwiftOn);
}

/** What an export card offers, in its order. A connection without a device has no id to save. */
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
