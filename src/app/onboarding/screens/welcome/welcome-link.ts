const SPECIAL_REFERRALS = [26, 28, 29, 30, 31, 32, 33, 34, 35];

export const isSpecialReferral = (type: string | null): boolean => SPECIAL_REFERRALS.includes(parseInt(type ?? '', 10));

/** Returns the path of the onboarding page in `prevPath`. Accepts only plain paths, so that no link leads elsewhere. */
export function onboardingPageAt(prevPath: string | null): string | undefined {
  const page = /^\/?(?:onboard\/)?([\w-]+(?:\/[\w-]+)*)$/.exec(prevPath ?? '')?.[1];
  return page && `/onboard/${page}`;
}
