import { addDays } from '#core/time/days';
import { athletes, CALENDAR_FEED } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import { wallTime } from '../kit/clock.ts';
import type { Context } from '../kit/context.ts';
import type { Router } from '../kit/router.ts';
import { timeZoneOf } from '../places/home.ts';
import { PARTS } from '../prescriptions/workout.ts';
import { plainLinesOf } from './plain-lines.ts';
import { keepPlanned } from './season/planner.ts';
import { type Session, shownSessionsBetween, textsOf } from './sessions.ts';

const [DAYS_BACK, DAYS_AHEAD] = [4 * 7, 12 * 7];
const LONGEST_LINE_BYTES = 75;
/** Matches the first 3000 characters of a description that is longer. */
const LONGEST_DESCRIPTION = /^.{3000}(?=.)/su;
const HEADINGS = { warmUp: 'Warm-up', mainSet: 'Main set', coolDown: 'Cool-down' };

function escaped(text: string): string {
  return text
    .replace(/[\\;,]/g, '\\$&')
    .replace(/\r\n?|\n/g, '\\n')
    .replace(/\p{Cc}/gu, ' ');
}

/** Splits a line that is too long. Each further line starts with a space, and no character is cut in two. */
function folded(line: string): string {
  const bytes = Buffer.from(line);
  const pieces: string[] = [];
  let [start, end] = [0, LONGEST_LINE_BYTES];
  while (end < bytes.length) {
    while ((bytes[end]! & 0xc0) === 0x80) end--;
    pieces.push(bytes.toString('utf8', start, end));
    [start, end] = [end, end + LONGEST_LINE_BYTES - 1];
  }
  return `${[...pieces, bytes.toString('utf8', start)].join('\r\n ')}\r\n`;
}

const compact = (time: string) => time.replace(/[-:]|\.\d+/g, '');

function workoutText(session: Session): string {
  const texts = textsOf(session);
  let text = '';
  for (const part of PARTS.filter((each) => texts[each])) {
    text += `${text && '\n\n'}${HEADINGS[part]}\n${plainLinesOf(texts[part])}`;
    const beginning = LONGEST_DESCRIPTION.exec(text)?.[0];
    if (beginning) return `${beginning} …`;
  }
  return text;
}

function eventLines(session: Session, now: Date): string[] {
  const description = workoutText(session);
  const minutes = Math.round((session.completion?.seconds ?? session.plannedSeconds) / 60);
  return [
    'BEGIN:VEVENT',
    `UID:korvid-session-${session.id}`,
    `DTSTAMP:${compact(now.toISOString())}`,
    // The start has no time zone, so that a session at 6:30 stays at 6:30 wherever the athlete is.
    `DTSTART:${compact(wallTime(session.day, session.startMinute))}`,
    ...(minutes > 0 ? [`DURATION:PT${minutes}M`] : []),
    `SUMMARY:${escaped(session.title)}`,
    ...(description ? [`DESCRIPTION:${escaped(description)}`] : []),
    'END:VEVENT',
  ];
}

/** Serves the schedule as iCalendar. A calendar application sends no token, so the URL contains a key of its own. */
export function calendarFeedRoutes(router: Router, context: Context): void {
  const { store, today, now } = context;

  router.open('GET', CALENDAR_FEED, ({ params, reply }) => {
    const athlete = store.get(athletes, String(params['athleteId']));
    if (!athlete || athlete.calendarKey !== params['key']) refuse('This calendar does not exist.', 404);
    keepPlanned(context, athlete);
    const shown = shownSessionsBetween(
      store,
      athlete,
      addDays(today(athlete.id), -DAYS_BACK),
      addDays(today(athlete.id), DAYS_AHEAD),
    );
    const timeZone = timeZoneOf(athlete.home);
    const lines = [
      'BEGIN:VCALENDAR',
      'VERSION:2.0',
      'PRODID:-//Korvid//Training//EN',
      'X-WR-CALNAME:Korvid Training',
      // Some applications read times without a zone as UTC, unless the calendar names one.
      ...(timeZone ? [`X-WR-TIMEZONE:${timeZone}`] : []),
      ...shown.flatMap((session) => eventLines(session, now())),
      'END:VCALENDAR',
    ];
    reply.type('text/calendar; charset=utf-8');
    return lines.map(folded).join('');
  });
}
