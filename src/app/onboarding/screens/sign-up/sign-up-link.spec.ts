import { convertToParamMap } from '@angular/router';
import { editionOf, referralOf } from './sign-up-link';

const link = (path: string, query: object) => ({
  url: [{ path }],
  paramMap: convertToParamMap({}),
  queryParamMap: convertToParamMap(query),
});

it.each([
  ['sign-up', {}, null, undefined],
  ['VALKOR', {}, 80, 'valkor'],
  ['valkor', { type: '26' }, 26, 'valkor'],
  ['valkor', { type: 'none' }, null, 'valkor'],
  ['sign-up', { type: '26th' }, 26, 'solvane'],
  ['sign-up', { type: '27' }, 27, undefined],
  ['sign-up', { prevPath: 'valkor' }, null, undefined],
  ['sign-up', { redirect: 'true', prevPath: 'Valkor' }, 80, 'valkor'],
  ['valkor', { redirect: 'true' }, null, 'valkor'],
])('reads /%s with %o as referral %s, edition %s', (path, query, referralId, edition) => {
  expect(referralOf(link(path, query))).toEqual({ referralId, referringSourceId: null, coachId: null });
  expect(editionOf(link(path, query))).toBe(edition);
});
