import type { CoachAthleteQuery, SupplementalSubscriptionLevel } from '#coaching/coach.records';
import { parseOrKeep } from '#core/http/failures';
import type { Id } from '#core/ids';

/** The subscription statuses to filter by. The back end spells "trial" as "TRAIL". */
export const STATUSES = {
  ACTIVE_TRAIL: { entry: 'Active / Trial', button: 'Active / Trial' },
  ACTIVE: { entry: 'Active', button: 'Active' },
  IN_TRAIL: { entry: 'Trial', button: 'In Trial' },
  TRAIL_EXPIRED: { entry: 'Trial Expired', button: 'Trial Expired' },
  PAYMENT_FAILED: { entry: 'Failed Payment', button: 'Payment Failed' },
  CANCELLED: { entry: 'Cancelled', button: 'Cancelled' },
};
export type CoachAthleteStatus = keyof typeof STATUSES;

export const ALL_LEVELS = 'All Levels';

/** The selected filters, as they are stored on the device. */
export interface CoachAthleteFilters {
  subscriptionStatus: CoachAthleteStatus;
  /**
   * The subscription level, such as "Premium". Null if a supplemental level, such as "Premium Plus", is selected
   * instead.
   */
  subscriptionLevel: string | null;
  racePlanId: Id | null;
  platform: 'Korvid' | 'RunQor' | null;
  selectedSupplementalSubscriptionIds: Id[];
  selectedSupplementalSubscriptionLevel: string;
}

export function readFilters(text: string | null): CoachAthleteFilters {
  const parsed = parseOrKeep(text ?? 'null');
  const stored = (typeof parsed === 'object' ? parsed : null) as Partial<CoachAthleteFilters> | null;
  const status = stored?.subscriptionStatus;
  return {
    subscriptionStatus: status && status in STATUSES ? status : 'ACTIVE_TRAIL',
    subscriptionLevel: stored ? (stored.subscriptionLevel ?? ALL_LEVELS) : 'Premium',
    racePlanId: stored?.racePlanId ?? null,
    platform: stored?.platform ?? null,
    selectedSupplementalSubscriptionIds: stored?.selectedSupplementalSubscriptionIds ?? [],
    selectedSupplementalSubscriptionLevel: stored?.selectedSupplementalSubscriptionLevel ?? '',
  };
}

export const statusesOf = (status: CoachAthleteStatus): string[] =>
  status === 'ACTIVE_TRAIL' ? ['ACTIVE', 'IN_TRAIL'] : [status];

export function queryOf(
  filters: CoachAthleteFilters,
  pageNumber: number | null,
  athleteName?: string,
): CoachAthleteQuery {
  return {
    subscriptionStatusList: statusesOf(filters.subscriptionStatus),
    subscriptionLevel: filters.subscriptionLevel === ALL_LEVELS ? null : filters.subscriptionLevel,
    athleteName,
    racePlanId: filters.racePlanId,
    pageNumber,
    subscriptionType: filters.platform,
    supplementalSubscriptionLevelId: filters.selectedSupplementalSubscriptionIds,
  };
}

/** Maps the names of the supplemental subscription levels, as the menu shows them, to their ids. Sorted by name. */
export function subLevelMapOf(levels: SupplementalSubscriptionLevel[]): Map<string, Id[]> {
  const names = [...new Set(levels.map(({ subLevelName }) => subLevelName))].sort();
  const idsOf = (name: string) => levels.filter(({ subLevelName }) => subLevelName === name).map(({ id }) => id);
  return new Map(names.map((name) => [`${name} Plus`, idsOf(name)]));
}
