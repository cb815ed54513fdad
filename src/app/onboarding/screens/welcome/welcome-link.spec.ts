import { isSpecialReferral, onboardingPageAt } from './welcome-link';

it.each([
  ['sign-up', '/onboard/sign-up'],
  ['/onboard/sign-up/daniel-okafor', '/onboard/sign-up/daniel-okafor'],
  ['../user/devices', undefined],
  ['//example.com', undefined],
  ['javascript:alert(1)', undefined],
  [null, undefined],
])('leads from %s to %s', (prevPath, page) => expect(onboardingPageAt(prevPath)).toBe(page));

it('gives the special look to the edition’s referrals only', () => {
  expect(['26', '27', '35', '36', 'x', null].filter(isSpecialReferral)).toEqual(['26', '35']);
});
