import { expect, it } from 'vitest';
import type { AccountContactRecord } from '#core/profile/account.records';
import { draftOf, phoneFault, recordOf, usDigitsOf } from './contact-draft';

const RECORD = {
  athleteId: 7,
  firstName: 'Marta',
  ngbId: '3',
  ngbName: 'Stored name',
  planCode: 'gold',
  accountAddress: { address2: 'Back door', zip: 79102 },
} as unknown as AccountContactRecord;
const BODIES = [3, 4].map((id) => ({ id, name: `Body ${id}` }));

it('sends back what the form does not show, and names without blanks', () => {
  expect(recordOf({ ...draftOf(RECORD), firstName: ' Marti ' }, 'Germany', BODIES)).toMatchObject({
    firstName: 'Marti',
    planCode: 'gold',
    accountAddress: { address2: 'Back door', zip: '79102', countryName: 'Germany' },
  });
});

it.each([
  ['3', BODIES, { ngbId: '3', ngbName: 'Body 3' }],
  ['4', BODIES, { ngbId: 4, ngbName: 'Body 4' }],
  ['', BODIES, { ngbId: null, ngbName: '' }],
  ['3', [], { ngbId: '3', ngbName: '' }],
  ['3', undefined, { ngbId: '3', ngbName: 'Stored name' }],
])('names the governing body "%s" from its list', (ngbId, bodies, expected) => {
  expect(recordOf({ ...draftOf(RECORD), ngbId }, '', bodies)).toMatchObject(expected);
});

it.each([
  ['14155550199', true],
  ['+1 (415) 555-0199', true],
  ['4155550199 x12', true],
  ['415555019', false],
  ['', false],
])('takes the stored United States number "%s": %s', (phone, isTaken) => {
  expect(phoneFault(phone, 'US') === undefined).toBe(isTaken);
});

it('leaves the code of the country out of a United States number alone', () => {
  expect(['+14155550199', '14155550199', '1415555019'].map(usDigitsOf)).toEqual([
    '4155550199',
    '4155550199',
    '1415555019',
  ]);
});
