/*
 * Times the same requests against a store before and after it is filled with years of use, and
 * sets both times side by side in one row. All requests go through one helper that signs in as the
 * given member and fails on a refused answer. The order matters, since both rounds share one
 * store: the fresh round has to end before the filling starts. At the end a two-hour ride is
 * uploaded, and its size in the store is added as a last row.
 */
import { DANIEL, MARTA, type Person } from '../../backend/account/people.ts';
import { inboxOf } from '../../backend/coaching/coach-notifications.ts';
import { sum } from '../../backend/kit/sum.ts';
import { sampleFile } from '../../backend/recordings/sample-file.ts';
import { issueToken } from '../../backend/sign-in/tokens.ts';
import { fillYears } from './full-years.ts';
import { type Bench, type Figures, medianOf, megabytes, milliseconds } from './tools.ts';

const INBOX = '/athletesvcs/coach/coach-notifications';
const NOTES = '/athletesvcs/athlete/member-notifications';
const FIRST_PAGE = `${INBOX}?pageNo=0&pageSize=50&notificationDisplayOrder=OLDEST_FIRST`;
const WEEKS = '/athletesvcs/athlete/schedule/multi-week-schedule?fromDate=05/11/2026&toDate=06/07/2026';

/**
 * The key names the row in the table and also links the two rounds, so it has to be unique. The
 * path is fetched with GET as the member beside it.
 */
const REQUESTS: Record<string, [Person, string]> = {
  'Inbox, unread': [DANIEL, `${FIRST_PAGE}&status=UNREAD`],
  'Inbox, all': [DANIEL, `${FIRST_PAGE}&status=ALL`],
  'Inbox, a search': [DANIEL, `${FIRST_PAGE}&status=ALL&searchText=long`],
  'Inbox, only conversations': [DANIEL, `${FIRST_PAGE}&status=ALL&hasConversation=true`],
  'XP board': [MARTA, '/athletesvcs/xp-leaderboard?season=true'],
  'Session board': [MARTA, '/analyticsSvc/session-score/leaderboard/1?likeMe=false&dateRange=ALL_TIME'],
  'Fit profile': [MARTA, `/athletesvcs/athlete/fit-profile/${MARTA.id}`],
  'The bell': [MARTA, `${NOTES}/all?pageSize=200&notificationTypes=SESSION_COACH_NOTE,CONVERSATION_MESSAGE_ADDED`],
  'The check for pop-ups': [MARTA, NOTES],
  'Four weeks': [MARTA, WEEKS],
};

/** Measures requests in a new store, and then in one that many members have used for years. */
export default async function measure({ backend, origin }: Bench): Promise<Figures> {
  const { store } = backend.context;

  // The token is issued before the clock starts, and the clock stops only when the whole body has
  // been read. A refused request throws with the answer's text, so a quick error never passes for
  // a quick answer.
  async function send({ id }: Person, path: string, init?: RequestInit) {
    const headers = { authorization: `Bearer ${issueToken(backend.context, id)}` };
    const start = performance.now();
    const answer = await fetch(origin + path, { ...init, headers });
    const text = await answer.text();
    if (!answer.ok) throw new Error(text);
    return { time: performance.now() - start, answer: text };
  }

  async function timeAll() {
    const times = new Map<string, number>();
    for (const [name, [member, path]] of Object.entries(REQUESTS)) {
      times.set(name, await medianOf(async () => (await send(member, path)).time));
    }
    // The list is taken once, so its positions stay put while entries are being read. Run 0 marks
    // the first entry, run 1 the second, and so on: each round needs at least as many unread
    // entries as `medianOf` makes runs.
    const unread = inboxOf(store, DANIEL.id).filter((entry) => entry.notificationStatus === 'UNREAD');
    const read = (run: number) => send(DANIEL, `${INBOX}/${unread[run]!.notificationId}/READ`, { method: 'PATCH' });
    times.set('Inbox, an entry read', await medianOf(async (run) => (await read(run)).time));
    // A single request without a median, as a repeat would find the entries already read.
    times.set('Inbox, all read', (await send(DANIEL, `${INBOX}/read`, { method: 'PATCH' })).time);
    return times;
  }

  const fresh = await timeAll();
  fillYears(backend.context);
  const figures: Figures = {};
  // Both rounds set the same names, so each one has a fresh time to stand beside.
  for (const [name, time] of await timeAll()) {
    const measured = `${milliseconds(fresh.get(name)!)}, then ${milliseconds(time)}`;
    figures[name] = { measured, aim: 'ten times the first' };
  }

  const form = new FormData();
  form.set('uploadMetaData', JSON.stringify({ header: {}, body: { userType: 'athlete' } }));
  form.set('file', new Blob([new Uint8Array(sampleFile('bike', { day: '2026-05-09', minutes: 120 }).buffer)]), 'ride');
  // `send` sets no content type, which leaves it to `fetch` to add the one for forms with its
  // boundary.
  const { answer } = await send(MARTA, '/dipsvc/file/schedule/receive', { method: 'POST', body: form });
  const fileId = JSON.parse(answer).body.response.trainingsessionFileMetaId;
  // The recording lies in the store as two files, and the figure is the sum of their lengths. A
  // missing file makes the measurement throw instead of counting as 0.
  const stored = ['original', 'legs'].map((part) => store.getFile(`recordings/${fileId}/${part}`)!.length);
  figures['Two hours of riding, in the store'] = { measured: megabytes(sum(stored)), aim: '0.30 MB' };
  return figures;
}
