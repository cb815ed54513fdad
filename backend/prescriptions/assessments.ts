import { line, rest, type Setting, swum, timed } from './lines.ts';
import type { Stack } from './stacks.ts';
import type { Line, Step } from './workout.ts';
import type { Sport } from './zones.ts';

/** A test whose result sets new thresholds. Clients recognise it by the words in its name. */
export interface Assessment extends Pick<Stack, 'id' | 'name' | 'guidance'> {
  discipline: Sport;
  mainSet(setting: Setting): Line[];
}

const guidance = {
  title: 'Testing',
  content:
    'Come rested, and use the same course every time. Start a little slower than you think you can hold. ' +
    'The result from your file waits in the "Threshold History": it counts once you press "Confirm threshold" there.',
};

const test = (step: Step): Step => ({ ...step, isTest: true });

const RIDE_TEST_SPEED = 9.5;

function timeTrial(discipline: Sport, id: string, name: string, distance: string, meters: number): Assessment {
  const text = `${distance} as fast as you can hold evenly, on a flat course without stops. Note your time and heart rate.`;
  const mainSet = ({ speed = RIDE_TEST_SPEED }: Setting) => [
    line(text, test({ ...timed('Time trial', 4, Math.round(meters / speed / 60) * 60), meters })),
  ];
  return { id, name, discipline, guidance, mainSet };
}

export const SWIM_ASSESSMENT_ID = 'S.CSS.Test';

export const ASSESSMENTS: Assessment[] = [
  {
    id: SWIM_ASSESSMENT_ID,
    name: 'CSS Test - 400/200',
    discipline: 'swim',
    guidance,
    mainSet: (setting) => [
      line(
        '400 as fast as you can hold evenly, from a push. Note your time.',
        test(swum(setting, 'Time trial', 4, 400)),
      ),
      line('Rest for 5 min.', rest(300)),
      line('200 all out, from a push. Note your time.', test(swum(setting, 'Time trial', 5, 200))),
    ],
  },
  {
    id: 'BIKE_20_MIN_POWER_TEST',
    name: 'Functional Threshold Test - 20 Minutes',
    discipline: 'bike',
    guidance,
    mainSet: () => [
      line(
        '20 min at the highest power you can hold evenly. Note your power and heart rate.',
        test(timed('Test', 4, 1200)),
      ),
    ],
  },
  timeTrial('bike', 'BIKE_15_MIN_TIME_TRIAL', 'Functional Threshold Test - 15 Miles', '15 miles', 24_140),
  timeTrial('bike', 'BIKE_25K_TIME_TRIAL', 'Functional Threshold Test - 25K', '25 km', 25_000),
  timeTrial('run', 'RUN_5K_TIME_TRIAL', '5K Time Trial', '5 km', 5000),
  timeTrial('run', 'RUN_10K_TIME_TRIAL', '10K Time Trial', '10 km', 10_000),
];

export const assessmentById = (id: string): Assessment | undefined => ASSESSMENTS.find((test) => test.id === id);
