import type { LanguageCode, SegmentType } from './profile.records.ts';

export interface MemberSecurity {
  euConsentAgreed: number;
}

export interface AccountContactRecord {
  athleteId: number;
  firstName: string;
  lastName: string;
  email: string;
  mobilePhone: string;
  accountAddress: {
    /** The street. Some records have it as `address1`. */
    address?: string;
    address1?: string;
    city?: string;
    state?: string;
    zip?: string;
    countryCode?: string;
    countryName?: string;
    country?: string;
  };
  defaultLanguageCode?: LanguageCode;
  ngbId?: number | null;
  ngbName?: string;
  ngbMemberNumber?: string;
}

export interface VerifiedIdentity {
  name?: string;
  /** In centimetres. */
  height?: number;
  dob?: string;
}

export interface IdVerificationState {
  /** Whether the identity check is offered to this member. */
  enabled: boolean;
  /** One of `IdStatus`. */
  status: number;
  data?: VerifiedIdentity | null;
}

/** The data with which the provider's identity check is started. */
export interface IdVerificationToken {
  apiUrl: string;
  token: string;
  flowName: string;
}

export interface IdVerificationCompletion {
  /** The time in milliseconds after which to request the result. */
  timeout: number;
}

export interface BikeToRunFactors {
  bikeToRunFactorOverall: number;
  bikeToRunKorvids: number;
  bikeToRunSportAge: number;
  bikeToRunFthr: number;
}

export type DevicePermission = 'ACTIVITY_EXPORT' | 'HEALTH_EXPORT' | 'WORKOUT_IMPORT';

export interface DeviceConnection {
  vendor: { id: number; name: string };
  devices: { id: number; permissions: DevicePermission[]; lastSyncDate?: string }[];
}

type AuthorisingVendor = 'strava' | 'polar' | 'wahoo' | 'mapMyRide' | 'fitbit' | 'suunto' | 'zwift' | 'coros';

export type DeviceStartResponse = Partial<
  Record<
    `${AuthorisingVendor}Url` | 'client_id' | 'unauthorizedToken' | 'unauthorizedTokenSecret' | 'codeVerifier',
    string
  >
>;

export interface AddDeviceRequest {
  deviceId: number;
  code?: string;
  authorizedToken?: string;
  verifier?: string;
  codeVerifier?: string;
}

export interface AddDeviceResult {
  msg: string;
  /** A status code. If it is set, any value other than 200 is a failure. */
  code?: number;
  defaultDevicesExisted?: boolean;
  newlyGeneratedId?: number;
  defaultDevices?: { segmentType: SegmentType; vendorName: string }[];
}

export interface SegmentDevice {
  deviceId: number;
  segmentType: SegmentType;
}

export interface SplitColumn {
  /** The message key for the column's name. */
  displayName: string;
  parameter: string;
  displayStatus: boolean;
  selectionOrder: number;
  displayOrder: number;
}

export interface SplitColumnSelection {
  activitySplitsColumnsId: number;
  displayOrder: number;
}

export interface RacePlanSummary {
  raceDate: string;
  actualTotalTime: number | null;
  remote: boolean;
}

export interface NationalGoverningBody {
  id: number;
  name: string;
}

export interface Country {
  code: string;
  name: string;
  states: { code: string; name: string }[];
}
