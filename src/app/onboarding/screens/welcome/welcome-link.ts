const SPECIAL_REFERRALS = [26, 28, 29, 30, 31, 32, 33, 34, 35];

export const isSpecialReferral = (type: string | null): boolean => SPECIAL_REFERRALS.includes(parseInt(type ?? '', 10));

/** The path comes from the address, so it may name a page of onboarding and nothing else. */
export function onboardingPageAt(prevPath: string | null): string | undefined {
  const page = /^\/?(?:onboard\/)?([\w-]+(?:\/[\w-]+)*)$/.exec(prevPath ?? '')?.[1];
  return page && `/onboard/${page}`;
}
