import { copyFixedVolumeData, levelAt, loadWeeklyVolume, LOW_VOLUME, weeklyVolumeToWire } from './weekly-volume';
import type { VolumeChoice } from './weekly-volume.records';

const withSwim = (swim: object) =>
  loadWeeklyVolume({ swim: swim as VolumeChoice, bike: { preference: 'low' }, run: { preference: 'high' } });

it.each([
  [{ preference: 'standard', fixedLevel: 0 }, 2, 2, 3],
  [{ preference: 'fixed', fixedLevel: 5 }, 3, 5, 5],
  [{ preference: 'fixed', fixedLevel: '2' }, 2, 2, 2],
  [{ preference: 'fixed', fixedLevel: 1 }, 1, 1, 1],
])('loads the swim choice %o', (choice, value, lower, upper) => {
  expect(withSwim(choice)?.swim).toMatchObject({ volume: choice.preference, value, range: { lower, upper } });
});

it('loads nothing when one preference is unknown', () => {
  expect(withSwim({ preference: 'huge' })).toBeUndefined();
});

it('sends a count only for what is fixed, until its slider is moved', () => {
  const low = { volumeLabel: 'Low', volumeTrainingCount: 2 } as const;
  const rows = copyFixedVolumeData(
    { swim: low, bike: { volumeLabel: 'Fixed', volumeTrainingCount: 4 }, run: low },
    LOW_VOLUME,
  );
  expect(weeklyVolumeToWire(rows)).toStrictEqual({
    swim: { preference: 'low' },
    bike: { preference: 'fixed', fixedLevel: 4 },
    run: { preference: 'low' },
  });
  expect(weeklyVolumeToWire({ ...rows, bike: levelAt('bike', 3) }).bike).toStrictEqual({ preference: 'high' });
});
