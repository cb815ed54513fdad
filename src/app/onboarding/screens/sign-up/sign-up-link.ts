import type { ParamMap } from '@angular/router';
import type { OnboardingUser } from '#sign-in/onboarding.records';

/** The parts of the URL through which a visitor has reached the sign-up page. */
export interface SignUpLink {
  /** The page's own path, without "/onboard". */
  url: readonly { path: string }[];
  paramMap: ParamMap;
  queryParamMap: ParamMap;
}

const PARTNER_REFERRAL_ID = 80;
const SOLVANE_REFERRAL_IDS = [26, 28, 29, 30, 31, 32, 33, 34, 35, 36, 38];

const isValkor = (path: string | null | undefined): boolean => path?.toLowerCase() === 'valkor';

function wholeNumberIn(query: ParamMap, name: string): number | null {
  const number = parseInt(query.get(name) ?? '', 10);
  return Number.isNaN(number) ? null : number;
}

/** Reads from the URL who has referred the visitor. */
export function referralOf({ url, paramMap, queryParamMap: query }: SignUpLink): OnboardingUser {
  const isPartner = isValkor(query.has('redirect') ? query.get('prevPath') : url[0]?.path);
  return {
    referralId: isPartner && !query.get('type') ? PARTNER_REFERRAL_ID : wholeNumberIn(query, 'type'),
    referringSourceId: wholeNumberIn(query, 'ref'),
    coachId: wholeNumberIn(query, 'bbyid'),
    coachOnBoardRelativeUrl: paramMap.get('coachRelativeUrl') ?? undefined,
  };
}

export function editionOf({ url, queryParamMap: query }: SignUpLink): 'valkor' | 'solvane' | undefined {
  if (isValkor(url[0]?.path)) return 'valkor';
  if (SOLVANE_REFERRAL_IDS.some((id) => id === wholeNumberIn(query, 'type'))) return 'solvane';
  return query.has('redirect') && isValkor(query.get('prevPath')) ? 'valkor' : undefined;
}
