import { setUp } from '#core/testing';
import { type ChecklistFacts, isEmailVerificationExpired, sectionsFor } from './checklist-rules';
import type { EntryKey } from './checklist.records';

const PROFILE = { basicInformationCompleted: true, physicalInformationCompleted: true };
const SCORED = { ...PROFILE, swimQorScore: 44, bikeQorScore: 67, runQorScore: 58 };
const MARKS = { START: '>', UP_NEXT: '-', COMPLETE: 'x', VERIFY_EMAIL: '@', OPTIONAL: 'o', OPTIONAL_DISABLED: '.' };

beforeEach(() => setUp());

it.each<[object, string]>([
  [{}, '>- 0 | --- 0 locked | ... 0 locked'],
  [{ basicInformationCompleted: 'true', physicalInformationCompleted: 'false' }, 'x> 50 | --- 0 locked | ... 0 locked'],
  [{ ...PROFILE, swimQorScore: '0' }, 'xx 100 | >-- 0 | ... 0 locked'],
  [{ ...PROFILE, swimQorScore: '44', bikeQorScore: 67 }, 'xx 100 | xx> 66 | ... 0 locked'],
  [{ ...PROFILE, coachAdded: true }, 'xx 100 | >-- 0 | .x. 33'],
  [{ ...SCORED, bikeQorScore: null }, 'xx 100 | x>x 66 | @ 0 | ooo 0'],
  [{ ...SCORED, emailVerificationCompleted: true }, 'xx 100 | xxx 100 | x 100 | ooo 0'],
  [{ ...SCORED, canBeReferredByCoach: false, deviceConnected: 1, raceAdded: true }, 'xx 100 | xxx 100 | @ 0 | xx 66'],
])('lays out %j', (status, expected) => {
  const sections = sectionsFor({ status, profile: {} }).map(
    ({ subsections, percentageOfCompletion, isEnabled }) =>
      `${subsections.map(({ state }) => MARKS[state]).join('')} ${percentageOfCompletion}${isEnabled ? '' : ' locked'}`,
  );
  expect(sections.join(' | ')).toBe(expected);
});

const race = (racePlanName: string, raceDate: string) => ({ id: 1, racePlanName, raceDate });

it.each<[EntryKey, Partial<ChecklistFacts>, object]>([
  ['addACoach', { profile: { coach: { firstName: 'Ines' } } }, { title: 'sidebar.myCoach', description: 'Coach Ines' }],
  ['connectADevice', { profile: { devices: [{ name: 'Polar' }] } }, { description: 'Polar Connected' }],
  [
    'connectADevice',
    { profile: { devices: [{ name: 'Polar' }, { name: 'Wahoo' }, { name: 'Zwift' }] } },
    { description: 'Polar Connected, ', descriptionToolTip: '+2', descriptionToolTipContent: 'Wahoo, Zwift' },
  ],
  [
    'addARace',
    { races: [race('Kraichgau', '2026-06-07'), race('Roth', '2026-07-05')] },
    {
      description: 'Roth on 07/05/2026, ',
      descriptionToolTip: ' +1',
      descriptionToolTipContent: 'Kraichgau on 06/07/2026',
    },
  ],
  [
    'addARace',
    { races: [race('Roth', '2026-07-05')], profile: { prefDateFormat: 'DD/MM/YYYY' } },
    { description: 'Roth on 05/07/2026' },
  ],
  ['addARace', {}, { title: 'onboardLandingPage.addARace', state: 'COMPLETE' }],
  ['verifyEmail', { isMailSent: true }, { buttonText: 'onboardActionCard.button.sent' }],
  ['personalInfo', { picture: 'blob:me' }, { iconType: 'IMG', iconSrc: 'blob:me' }],
])('words the entry %s for %j', (key, facts, expected) => {
  const status = { ...SCORED, coachAdded: true, deviceConnected: true, raceAdded: true };
  const entries = sectionsFor({ status, profile: {}, ...facts }).flatMap(({ subsections }) => subsections);
  expect(entries.find((entry) => entry.key === key)).toMatchObject(expected);
});

it.each([
  [false, true],
  ['2026-05-13T11:49:01+02:00', false],
  ['2026-05-13T11:49:00+02:00', true],
] as const)('after a resend at %s the pause is over: %s', (sentAt, isOver) => {
  expect(isEmailVerificationExpired(sentAt, Date.parse('2026-05-13T10:00:00Z'))).toBe(isOver);
});
