import type { Day } from '#core/time/days';
import type { ScheduledSession, TrainingDay } from '#schedule/schedule.records';
import { DANIEL, MARTA } from '../account/people.ts';
import { startBackend } from '../testing.ts';
import { SCHEDULE } from './requests.ts';

export const TODAY = '2026-05-13';

/** Starts a back end, and returns it with functions for members' requests to the schedule. */
export async function startSchedule() {
  const backend = await startBackend();

  function scheduleOf(memberId: number, actingCoachId?: number) {
    const member = backend.as(memberId, actingCoachId);
    const day = (date: Day) => member.payloadOf<TrainingDay>('GET', `${SCHEDULE}/dayDetails?date=${date}`);
    const method = (action: string) =>
      ({ delete: 'DELETE' as const, partialUpdate: 'PATCH' as const })[action] ?? 'POST';
    return {
      ...member,
      day,
      titles: async (date: Day) => (await day(date)).sessions.map((session) => session.sessionZoneLabel),
      async session(date: Day, title: string): Promise<ScheduledSession> {
        const found = (await day(date)).sessions.find((session) => session.sessionZoneLabel === title);
        if (!found) throw new Error(`No "${title}" on ${date}`);
        return found;
      },
      /** Sends an action that must succeed, and returns its payload. */
      act: <Payload>(action: string, body: object) =>
        member.payloadOf<Payload>(method(action), `${SCHEDULE}/${action}`, { header: {}, body }),
      statusOf: async (action: string, body: object) =>
        (await member.send(method(action), `${SCHEDULE}/${action}`, { header: {}, body })).statusCode,
    };
  }

  return { ...backend, scheduleOf, marta: scheduleOf(MARTA.id), coach: scheduleOf(MARTA.id, DANIEL.id) };
}
