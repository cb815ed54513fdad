import { changePref, draftOf, validate, withoutUntrainedVolumes } from './phase-preferences-rules';

it.each([
  ['sat', 'sat', 'sat', 'Bike Long Session & Off Day'],
  ['mon', 'sat', 'sat', 'Bike Long Session & Run Long Session'],
  ['mon', '', '', 'Bike Long Session & Run Long Session'],
  ['wed', 'sat', 'wed', 'Run Long Session & Off Day'],
  ['none', 'sat', 'sun', undefined],
])('judges day off %s, long bike %s and long run %s', (dayOff, bikeLongSessionDay, runLongSessionDay, clash) => {
  const draft = draftOf({ dayOff, bikeLongSessionDay, runLongSessionDay }, 1);
  expect(validate(draft)).toBe(clash && `${clash} cannot be on the same day`);
});

it.each([
  [3, 'sbr'],
  [1, 'r'],
])('opens a run-only phase before distance %i with the focus %s', (distanceId, focus) => {
  expect(draftOf({ phaseTrainingPreferences: 'r' }, distanceId).phaseTrainingPreferences).toBe(focus);
});

it('fills the volumes that come in, and sends those that are left out empty', () => {
  const draft = changePref(draftOf({ swimVolumePreference: 'high', runVolumePreference: 'low' }, 1), 'br');
  expect(draft).toMatchObject({ swimVolumePreference: 'high', bikeVolumnPreferece: 'standard' });
  expect(withoutUntrainedVolumes(draft)).toEqual({ ...draft, swimVolumePreference: '', runVolumePreference: 'low' });
});
