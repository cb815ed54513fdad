import { TestBed } from '@angular/core/testing';
import { firstValueFrom, type Observable } from 'rxjs';
import { answer, setUp } from '#core/testing';
import { ThresholdHistoryService } from './threshold-history.service';

const TOKEN = 'athlete-token';
const OWN = { athleteId: TOKEN, sessionType: 'run' };
const ENTRY = { id: 7, sessionActualAssessmentId: 9 };
const SAVED = { ahr: 160 };
const WHEN = { assessmentDate: 'day', assessmentTime: '07:30PM', lookupType: 'CURRENT', athleteId: 12 };

type Call = (service: ThresholdHistoryService) => Observable<unknown>;

function send(call: Call) {
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const result = firstValueFrom(call(TestBed.inject(ThresholdHistoryService)));
  return { result, sent: http.expectOne(() => true) };
}

it.each<[string, Call, object?, object?]>([
  ['GET member/12/threshold-history/swim', (s) => s.getAssessments('swim', 12)],
  ['POST athlete/assess/past', (s) => s.getAssessments('run', 12), OWN],
  ['GET athlete/assess/most-recent/bike', (s) => s.getMostRecentAssess('bike')],
  ['POST athlete/weather/closestWeather', (s) => s.getWeather('day', '07:30PM', 'CURRENT', null, 12), WHEN],
  [
    'POST athlete/weather/closestWeather',
    (s) => s.getWeather('day', '07:30PM', 'CURRENT', { latitude: 48, longitude: null }, 12, 3),
    { ...WHEN, sessionid: 3 },
    { latitude: 48, longitude: null },
  ],
  ['POST member/12/threshold-history/swim', (s) => s.saveSwimAssessment('swim', 12, SAVED), SAVED],
  ['POST athlete/assess/savebike', (s) => s.saveAssessment('bike', SAVED), SAVED],
  ['POST athlete/assess/convert/pace-to-power?useDeviceWeight=false', (s) => s.paceToPower(SAVED), SAVED],
  ['POST athlete/assess/convert/power-to-pace?useDeviceWeight=true', (s) => s.powerToPace(SAVED, true), SAVED],
  ['POST athlete/assess/swim/7/comments', (s) => s.saveAssessmentNotes('swim', 7, 'Windy'), { comments: 'Windy' }],
  ['POST athlete/assess/delete', (s) => s.deleteAssessment('run', ENTRY), { ...OWN, assessmentId: 7 }],
  [
    'POST athlete/assess/delete',
    (s) => s.deleteFtpAssessment('run', ENTRY),
    { ...OWN, assessmentId: null, sessionActualAssessmentId: 9 },
  ],
  ['GET athlete/assess/basic/run', (s) => s.getBasicAssessmentDetails('run')],
  ['GET athlete/session-actual-assess?sessionId=3', (s) => s.getSessionActualAssessment(3)],
])('sends %s, and fails when the answer carries an error code', async (line, call, body, header) => {
  const { result, sent } = send(call);
  expect(`${sent.request.method} ${sent.request.urlWithParams}`).toBe(line.replace(' ', ' /athletesvcs/'));
  expect(sent.request.body).toEqual(body ? { header: { accessToken: TOKEN, ...header }, body } : null);
  sent.flush({ code: 500, body: { response: { msg: 'No' } } });
  await expect(result).rejects.toMatchObject({ code: 500 });
});

it('takes null for an empty history', async () => {
  const { result, sent } = send((service) => service.getAssessments('bike', 12));
  sent.flush(answer(null));
  expect(await result).toEqual([]);
});
