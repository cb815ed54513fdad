import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiService, ONLY_READS } from '#core/http/api.service';
import type { RequestHeader, ServiceEnvelope } from '#core/http/envelope.records';
import { LocalstorageService } from '#core/session/localstorage.service';
import { formatDuration } from '#core/time/format-duration';
import type { ClosestWeather, Id } from '#schedule/schedule.records';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';
import type { AssessedDiscipline, Assessment, AssessmentSaveBody, MostRecentAssessment } from './assessment.records';

const ATHLETE = '/athletesvcs/athlete';
const ASSESS = `${ATHLETE}/assess`;

/** Converts a swim's times to "mm:ss", since they may arrive as seconds. */
function withTimesAsTexts(entry: Assessment): Assessment {
  const times = (['swim100time', 'swim200time', 'swim400time'] as const)
    .filter((name) => /^\d+(\.\d+)?$/.test(String(entry[name])))
    .map((name) => [name, formatDuration(Number(entry[name]), 'mm:ss')]);
  return { ...entry, ...Object.fromEntries(times) };
}

const swimHistoryOf = (athleteId: Id) => `/athletesvcs/member/${encodeURIComponent(athleteId)}/threshold-history/swim`;

/** Sends the requests about assessments, and stores nothing. After a save or delete, callers read the profile again. */
@Service()
export class ThresholdHistoryService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);
  private readonly onboardShared = inject(OnboardSharedService);

  /** Returns the entries in no particular order. */
  getAssessments(discipline: AssessedDiscipline, athleteId: Id): Observable<Assessment[]> {
    const list =
      discipline === 'swim'
        ? this.api.read<Assessment[] | null>(swimHistoryOf(athleteId))
        : this.api.postEnvelope<Assessment[] | null>(`${ASSESS}/past`, this.ownHistory(discipline), ONLY_READS);
    return list.pipe(map((entries) => (entries ?? []).map(withTimesAsTexts)));
  }

  getMostRecentAssess(discipline: AssessedDiscipline): Observable<MostRecentAssessment> {
    return this.onboardShared.getMostRecentAssess(discipline);
  }

  getWeather(
    assessmentDate: string,
    assessmentTime: string,
    lookupType: string,
    coordinates: Pick<RequestHeader, 'latitude' | 'longitude'> | null | undefined,
    athleteId: Id,
    sessionid?: Id,
  ): Observable<ServiceEnvelope<ClosestWeather>> {
    const body = { assessmentDate, athleteId, lookupType, assessmentTime, sessionid };
    const place = coordinates ? { latitude: coordinates.latitude, longitude: coordinates.longitude } : {};
    return this.api.request('POST', `${ATHLETE}/weather/closestWeather`, this.api.envelope(body, place), ONLY_READS);
  }

  saveSwimAssessment(_discipline: 'swim', athleteId: Id, body: AssessmentSaveBody): Observable<unknown> {
    return this.send(swimHistoryOf(athleteId), body);
  }

  saveAssessment(discipline: 'bike' | 'run', body: AssessmentSaveBody): Observable<unknown> {
    return this.api.postEnvelope(`${ASSESS}/save${discipline}`, body);
  }

  /** Saves an assessment of any discipline, with one of the two methods above. */
  save(discipline: AssessedDiscipline, athleteId: Id, body: AssessmentSaveBody): Observable<unknown> {
    return discipline === 'swim'
      ? this.saveSwimAssessment(discipline, athleteId, body)
      : this.saveAssessment(discipline, body);
  }

  /** Returns the power in watts that corresponds to the pace in `body.thresholdValue`. */
  paceToPower(body: AssessmentSaveBody, useDeviceWeight = false): Observable<number> {
    return this.api.postEnvelope(`${ASSESS}/convert/pace-to-power`, body, {
      ...ONLY_READS,
      query: { useDeviceWeight },
    });
  }

  /** Returns the pace that corresponds to the power in `body.thresholdValue`. Its last five characters are "mm:ss". */
  powerToPace(body: AssessmentSaveBody, useDeviceWeight = false): Observable<string> {
    return this.api.postEnvelope(`${ASSESS}/convert/power-to-pace`, body, {
      ...ONLY_READS,
      query: { useDeviceWeight },
    });
  }

  saveAssessmentNotes(discipline: AssessedDiscipline, id: Id, comments: string): Observable<unknown> {
    return this.send(`${ASSESS}/${discipline}/${encodeURIComponent(id)}/comments`, { comments });
  }

  deleteAssessment(discipline: AssessedDiscipline, { id }: Assessment): Observable<unknown> {
    return this.send(`${ASSESS}/delete`, { ...this.ownHistory(discipline), assessmentId: id });
  }

  /** Discards an entry that waits to be confirmed. */
  deleteFtpAssessment(discipline: AssessedDiscipline, { sessionActualAssessmentId }: Assessment): Observable<unknown> {
    const body = { ...this.ownHistory(discipline), assessmentId: null, sessionActualAssessmentId };
    return this.send(`${ASSESS}/delete`, body);
  }

  getBasicAssessmentDetails(type: AssessedDiscipline): Observable<unknown> {
    return this.api.request('GET', `${ASSESS}/basic/${type}`);
  }

  getSessionActualAssessment(sessionId: Id): Observable<unknown> {
    return this.api.request('GET', `${ATHLETE}/session-actual-assess`, null, { query: { sessionId } });
  }

  /** The `athleteId` is the access token on purpose: the service expects it there. */
  private ownHistory(sessionType: AssessedDiscipline) {
    return { athleteId: this.session.getAccessToken(), sessionType };
  }

  private send(path: string, body: object): Observable<unknown> {
    return this.api.sendEnvelope(path, body);
  }
}
