import type { CoachProfile } from '#core/profile/profile.records';
import { coaches } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Store, Table } from '../kit/store.ts';

export const coachOf = (store: Store, id: number): CoachProfile =>
  store.get(coaches, id) ?? refuse('This coach does not exist.', 404);

/** Which news about an athlete is sent to the athlete's coaches. */
export interface Interests {
  athleteId: number;
  /** Whether the coaches are notified of session notes and messages. */
  communication: boolean;
  /**
   * Whether the coaches are notified of completed sessions, upcoming races, and changes to preferences or subscription.
   */
  activity: boolean;
}

const interests: Table<Interests> = { name: 'coach-interests', id: ({ athleteId }) => athleteId };

export const interestsIn = (store: Store, athleteId: number): Interests =>
  store.get(interests, athleteId) ?? { athleteId, communication: true, activity: true };

export function changeInterests(store: Store, athleteId: number, changes: Partial<Interests>): void {
  store.put(interests, { ...interestsIn(store, athleteId), ...changes });
}
