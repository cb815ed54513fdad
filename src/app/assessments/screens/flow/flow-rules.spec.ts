import { beforeEach, expect, it } from 'vitest';
import { setUp } from '#core/testing';
import type { AssessedDiscipline, Assessment } from '../../assessment.records';
import { FLOWS } from './flows';
import { joinErrorMessages, ThresholdValidators as V } from './threshold-validators';

beforeEach(() => void setUp());

it.each<[() => string | undefined, string | undefined]>([
  [() => V.swim200Validator('03:00', '06:00'), undefined],
  [() => V.swim200Validator('03:01', '06:01'), 'time between 01:26 - 03:00 for a 200 swim'],
  [() => V.swim200Validator('07:51', '16:31'), '01:26 - 07:50 for a 200 swim'],
  [() => V.swim200Validator('00:10', '00:00'), undefined],
  [() => V.cssPaceValidator('00:50', 'scy'), undefined],
  [() => V.cssPaceValidator('00:50', 'lcm'), 'CSS Pace between 00:53 and 04:21'],
  [() => V.ftpValidator('04:26', 'standard'), 'FTP between 04:27 - 20:00'],
  [() => V.bikePowerValidator('0'), undefined],
  [() => V.bikeDurationValidator('00:20:01', '20mp'), 'Duration must be exactly 20:00'],
  [() => V.bikeDurationValidator('20:00', '20mp'), 'Please enter time in format HH:MM:SS'],
  [() => V.bikeDurationValidator('01:34:00', 'tt_25k'), 'Duration must be between 00:28:56 - 01:33:39'],
  [() => V.runDurationValidator('00:12:29', 'tt_5k'), 'assessment duration between 00:12:30 ~ 01:05:00'],
  [() => joinErrorMessages(['one', undefined, 'two', 'three']), 'Please enter a one, two and three.'],
])('%s gives %s', (check, expected) => expect(check()).toBe(expected));

const STORED: Assessment = { id: 7, assessmentDate: '5/3/2026', trainAssessTime: '7:05 PM', indoor: 'false' };
const PROFILE = { bikes: [1, 2].map((bikeId) => ({ bikeId, bikeName: 'Bike', defaultTrainingBike: bikeId === 2 })) };

it.each<[AssessedDiscipline, Assessment, object]>([
  ['swim', { assessmentMode: 'MANUAL', swim100time: '0:01:35' }, { swim100time: '01:35', assessmentType: '400/200' }],
  ['run', { assessmentMode: 'MANUAL', isPace: true, thresholdPaceKm: '0:05:10' }, { thresholdValue: '05:10' }],
  ['run', { assessmentMode: 'MANUAL', isPace: false, runThresholdPower: 250 }, { thresholdValue: 250 }],
  ['run', { assessmentTime: 1320, pressure: 990 }, { assessmentTime: '00:22:00', pressure: 990 }],
  ['bike', { assessmentType: '8mp', power: 300, bikeId: 1 }, { power: 300, bikeId: 1, id: 7 }],
  ['bike', { updateFtpRequired: true, sessionActualAssessmentId: 9 }, { sessionActualAssessmentId: 9, bikeId: 2 }],
])('sends a stored %s of %o back as it was', (discipline, values, expected) => {
  const { adapt, toPayload } = FLOWS[discipline];
  const body = toPayload(adapt({ ...STORED, ...values }, 'metric'), PROFILE);
  expect(body).toMatchObject({ assessmentDate: '05/03/2026', trainAssessTime: '7:05pm', indoor: false, ...expected });
  expect('id' in body).toBe(!values.updateFtpRequired);
});
