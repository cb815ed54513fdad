import { lastSyncOf } from './last-sync';

const syncedAt = (lastSyncDate?: string) => ({
  vendor: { id: 1, name: 'Garmin' },
  devices: [{ id: 1, permissions: [], lastSyncDate }],
});
const UTC = new Date(2026, 2, 5, 18, 4).toISOString();

it.each([
  [UTC, 'DD/MM/YYYY', '05.03.2026 18:04'],
  [UTC.slice(0, 19), 'MM/DD/YYYY', '03.05.2026 18:04'],
  [UTC.slice(0, 19).replace('T', ' '), undefined, '03.05.2026 18:04'],
  [undefined, undefined, ''],
] as const)('shows the last sync %s for the format %s in local time', (stamp, format, expected) => {
  expect(lastSyncOf(syncedAt(stamp), format)).toBe(expected);
});
