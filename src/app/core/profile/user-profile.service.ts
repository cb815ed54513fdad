import { inject, Service } from '@angular/core';
import { catchError, defer, map, type Observable, of, switchMap, tap } from 'rxjs';
import { holds } from '../edits';
import { ApiService, listOrEmpty, ONLY_READS, payloadIfAny } from '../http/api.service';
import type { ServiceEnvelope } from '../http/envelope.records';
import { GlobalService } from '../http/global.service';
import { unlessStored } from '../http/unless-stored';
import { WriteQueue } from '../http/write-queue';
import { type Id, sameId } from '../ids';
import { LocalstorageService } from '../session/localstorage.service';
import { MemberSubject } from '../session/member-subject';
import type {
  AccountContactRecord,
  AddDeviceRequest,
  AddDeviceResult,
  BikeToRunFactors,
  DeviceConnection,
  DeviceStartResponse,
  IdVerificationState,
  MemberSecurity,
  RacePlanSummary,
  SegmentDevice,
  SplitColumn,
  SplitColumnSelection,
} from './account.records';
import { convertedTo, forTheWire, withPlainTexts } from './profile-wire';
import type { AthleteProfile, Bike, SegmentType } from './profile.records';

const ATHLETE = '/athletesvcs/athlete';

/** The answer to a save of the profile. Unless it is a refusal, the profile was saved, whatever the answer contains. */
type SaveAnswer = Partial<ServiceEnvelope> | null;

/**
 * Reads and changes the athlete's profile, account, devices and bikes. If the back end refuses a request, the stream
 * fails.
 */
@Service()
export class UserProfileService {
  private readonly api = inject(ApiService);
  private readonly global = inject(GlobalService);
  private readonly session = inject(LocalstorageService);
  private readonly queue = inject(WriteQueue);

  /** Emits after the present athlete's picture was replaced. */
  readonly pictureChanged = new MemberSubject<void>();

  private get athleteId(): number | '' {
    return this.session.getMemberId() ?? '';
  }

  /** Loads the profile and updates the cached copy, unless the answer has no profile. */
  profile(): Observable<AthleteProfile> {
    return this.readProfile().pipe(
      tap((profile) => Object.keys(profile).length && this.session.setAthleteProfile(profile)),
    );
  }

  /**
   * Saves the changed fields, which are in the units of the cached profile. The back end wants the whole profile, so it
   * is read again first. This keeps what a coach, another tab or another card has saved meanwhile.
   */
  saveProfile(changes: Partial<AthleteProfile>): Observable<SaveAnswer> {
    return defer(() => {
      const onShow = this.session.athlete();
      return this.queue.add('profile', () => this.mergeAndSend(changes, onShow));
    });
  }

  save(profile: Partial<AthleteProfile>): Observable<SaveAnswer> {
    const body = { ...profile, athleteId: this.session.getMemberId() };
    return this.api.request('POST', `${ATHLETE}/user/saveprofile`, this.api.envelope(body));
  }

  /** Uploads the athlete's picture, which is in the field "file" of the form data. */
  editProfilePicture(form: FormData): Observable<unknown> {
    const metaData = this.api.envelope({ userType: 'athlete', userId: this.athleteId, photoType: 'profile' });
    form.set('uploadMetaData', JSON.stringify(metaData));
    return this.api.post('/dipsvc/file/photo/receive', form).pipe(tap(() => this.pictureChanged.next()));
  }

  getProfileVerificationDetails(): Observable<IdVerificationState> {
    return this.api.request('GET', `${ATHLETE}/profile/${this.athleteId}/verification/initial`);
  }

  qvx(): Observable<BikeToRunFactors> {
    return this.global.httpPost(`${ATHLETE}/dash/bottomsection`, { athleteProfileId: this.athleteId }, ONLY_READS);
  }

  updateUXPreference(): Observable<unknown> {
    return this.global.httpSend(`${ATHLETE}/user/updateUiVersion`);
  }

  appDownloadDismissed(): Observable<unknown> {
    return this.api.sendEnvelope(`${ATHLETE}/profile/${this.athleteId}/download-message-dismissed`, undefined);
  }

  dontHaveDevice(athleteId: number): Observable<unknown> {
    return this.api.sendEnvelope(`${ATHLETE}/device/devicesCheck`, { athleteId, deviceDisplay: 1 });
  }

  getMemberSecurity(): Observable<MemberSecurity> {
    return this.api.read('/athletesvcs/member/security');
  }

  setMemberSecurity(security: MemberSecurity): Observable<unknown> {
    return this.api.send('POST', '/athletesvcs/member/security', security);
  }

  /** Emits the confirmation message, if there is one. A refusal has its message in the field for the error code. */
  changePassword(oldPassword: string, newPassword: string, memberId: number): Observable<string | undefined> {
    const body = { newPassword, newPasswordRepeat: newPassword, oldPassword };
    const path = `/athletesvcs/member/${memberId}/change-password`;
    return this.api.request<ServiceEnvelope<string>>('POST', path, body).pipe(payloadIfAny());
  }

  /** Reads the member's contact data. Emits null if there is none. */
  subscription(): Observable<AccountContactRecord | null> {
    return this.global
      .httpPost<AccountContactRecord | null>(`${ATHLETE}/sub/get`, {}, ONLY_READS)
      .pipe(map((record) => record && { ...record, accountAddress: record.accountAddress ?? {} }));
  }

  /**
   * Saves the contact data. Waits for running saves of the profile, since the profile contains some of the same fields.
   */
  updateContactInfo(record: AccountContactRecord): Observable<void> {
    return this.queue.add('profile', () => this.api.sendEnvelope(`${ATHLETE}/sub/updatecontactinfo`, record));
  }

  getDevices(): Observable<DeviceConnection[]> {
    const envelope = this.api.envelope({ athleteId: this.session.getMemberId() });
    return this.api
      .request<ServiceEnvelope<DeviceConnection[]>>('POST', `${ATHLETE}/device/devices`, envelope, ONLY_READS)
      .pipe(payloadIfAny(), listOrEmpty());
  }

  addDeviceStart(vendorId: number): Observable<DeviceStartResponse> {
    return this.api.request('GET', `${ATHLETE}/device/requestToken/${vendorId}`);
  }

  /**
   * Completes the connection to a device. Emits undefined if the answer has no result: the device is connected anyway.
   */
  addDeviceEnd(request: AddDeviceRequest): Observable<AddDeviceResult | undefined> {
    const oauthSecret = request.authorizedToken ? this.session.getItem('unauthorizedTokenSecret') : undefined;
    const envelope = this.api.envelope({ ...request, oauthSecret, athleteId: this.session.getMemberId() });
    return this.api
      .request<ServiceEnvelope<AddDeviceResult>>('POST', `${ATHLETE}/device/addDevice`, envelope)
      .pipe(payloadIfAny());
  }

  disconnectDevice(vendorId: number): Observable<unknown> {
    return this.global.httpSend(`${ATHLETE}/device/disconnect`, { vendorId });
  }

  saveUserHealthRelatedPreferance(healthFlag: 0 | 1): Observable<unknown> {
    return this.global.httpSend(`${ATHLETE}/device/allowOrNotHealthDevices`, { healthFlag });
  }

  updateDefaultDevice(segmentDevices: SegmentDevice[]): Observable<unknown> {
    return this.api.send('POST', `${ATHLETE}/member-device-preferences`, {
      memberId: this.athleteId,
      segmentDevices,
    });
  }

  getPrimaryDeviceId(discipline: string): Observable<Partial<Record<SegmentType, number>>> {
    return this.api.request('GET', `${ATHLETE}/member-device-preferences/${discipline.toUpperCase()}`);
  }

  setPrimaryDevice(discipline: string, defaultDeviceId: number): Observable<unknown> {
    const path = `${ATHLETE}/member-device-preferences/${discipline.toUpperCase()}`;
    return this.api.send('POST', path, {}, { query: { defaultDeviceId } });
  }

  getSessionInterference(sessionId: string | number): Observable<number[]> {
    return this.api
      .request<Id[] | null>('GET', `${ATHLETE}/trainingsession_inference/${encodeURIComponent(sessionId)}`)
      .pipe(map((codes) => (codes ?? []).map(Number)));
  }

  getSplitPreference(discipline: string): Observable<SplitColumn[]> {
    return this.api.request('GET', `${ATHLETE}/member-splits-preferences/${discipline.toUpperCase()}`);
  }

  setSplitPreference(discipline: string, columns: SplitColumnSelection[]): Observable<SplitColumn[]> {
    return this.api.request('POST', `${ATHLETE}/member-splits-preferences/${discipline.toUpperCase()}`, columns);
  }

  saveBike(athleteId: number, bike: Bike): Observable<void> {
    return this.api.send('POST', `${ATHLETE}/${athleteId}/bikes`, bike);
  }

  deleteBike(athleteId: number, bikeId: number): Observable<void> {
    return this.api.send('DELETE', `${ATHLETE}/${athleteId}/bikes/${bikeId}`);
  }

  /** Activates or deactivates a bike, and updates the cached profile. */
  toggleBikeActiveStatus(athleteId: number, bikeId: number, active: boolean): Observable<unknown> {
    const switched = (bike: Bike) => (sameId(bike.bikeId, bikeId) ? { ...bike, active } : bike);
    const remember = () => this.session.updateAthleteProfile({ bikes: this.session.athlete().bikes?.map(switched) });
    return this.api
      .send('POST', `${ATHLETE}/${athleteId}/bikes/${bikeId}/activate`, {}, { query: { active } })
      .pipe(tap(remember));
  }

  /** The query is empty or starts with "&", as in "&pastOrFuture=future". */
  getMyRaces(memberId: number, query = ''): Observable<RacePlanSummary[]> {
    return this.api.read(`/vantrix/race-plan/my-plan/${memberId}?${query}`);
  }

  private readProfile(): Observable<AthleteProfile> {
    return defer(() => this.api.read<{ athleteProfile: AthleteProfile }>(`${ATHLETE}/user/profile`)).pipe(
      map(({ athleteProfile }) => withPlainTexts(athleteProfile)),
    );
  }

  private mergeAndSend(changes: Partial<AthleteProfile>, onShow: Partial<AthleteProfile>): Observable<SaveAnswer> {
    return this.readProfile().pipe(
      switchMap((stored) => {
        const hasOtherUnits = (stored.measurementSystem === 'metric') !== (onShow.measurementSystem === 'metric');
        const edits = hasOtherUnits ? convertedTo(stored.measurementSystem, changes) : changes;
        const merged = { ...stored, ...edits };
        const worked: SaveAnswer = { header: { status: 'success' } };
        const look = this.readProfile().pipe(
          map((now) => (holds(forTheWire(now), forTheWire(edits)) ? worked : undefined)),
        );
        return unlessStored(this.save(forTheWire(merged)), look).pipe(
          tap(() => this.session.setAthleteProfile(merged)),
        );
      }),
      // Read the fields that the back end calculates, such as the BMI. The save has worked even if this fails.
      switchMap((answer) => {
        const renewed: Observable<unknown> = this.profile().pipe(catchError(() => of(null)));
        return renewed.pipe(map(() => answer));
      }),
    );
  }
}
