import { appendFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { dayOf } from '#core/time/days';
import { settingsFromVariables, withoutSlash } from '../scripts/settings.ts';
import { DANIEL, MARTA, NORA } from './account/people.ts';
import { setAsideIfOlder } from './kit/store-version.ts';
import { type Backend, build } from './server.ts';

const { env } = process;
const store = resolve(env['KORVID_STORE'] ?? '.data/korvid.sqlite');
const mailbox = join(dirname(store), 'mail.txt');
const host = env['KORVID_HOST'] ?? '127.0.0.1';
const port = Number(env['KORVID_PORT'] ?? 4200);
const settings = settingsFromVariables();
const address = `http://${host === '127.0.0.1' ? 'localhost' : host}:${port}`;

const listIn = (setting?: string) => (setting ? setting.split(',').map((entry) => entry.trim()) : undefined);

async function startBackend(): Promise<Backend> {
  const olderStore = setAsideIfOlder(store, dayOf(new Date()));
  if (olderStore) console.log(`The data of an older version was moved to ${olderStore}, and Korvid starts afresh.`);
  return build({
    store,
    app: env['KORVID_APP'] && resolve(env['KORVID_APP']),
    settings,
    startTime: env['KORVID_TODAY'] ? new Date(`${env['KORVID_TODAY']}T09:00:00Z`) : undefined,
    demoPassword: env['KORVID_DEMO_PASSWORD'],
    origins: listIn(env['KORVID_ORIGINS'])?.map(withoutSlash),
    proxies: listIn(env['KORVID_PROXIES']),
    siteUrl: settings.KORVID_URL || address,
    sendMail: ({ to, subject, text }) => {
      appendFileSync(mailbox, `To: ${to}\nSubject: ${subject}\n\n${text}\n\n`, { mode: 0o600 });
      console.log(`A mail to ${to} is in ${mailbox}`);
    },
  });
}
/** Exits with advice on what to do if the database can't be used. Rethrows any other failure. */
function explain(failure: NodeJS.ErrnoException): never {
  if (failure.code !== 'ERR_SQLITE_ERROR' && !failure.syscall) throw failure;
  console.error(`The database ${store} cannot be used: ${failure.message}.
Please check that the disk has room, and that you may write the file and its folder.
If it is damaged, move it away, with the files beside it whose names begin like its own. Korvid then starts afresh.`);
  process.exit(1);
}

const { server, context } = await startBackend().catch(explain);
await server.listen({ host, port });
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => void server.close());

console.log(`
  ${env['KORVID_APP'] ? 'Korvid' : 'The back end'} is at ${address}

  Athlete     ${MARTA.email}
  Coach       ${DANIEL.email}
  New member  ${NORA.email}
  Password    ${context.demoPassword}
`);
