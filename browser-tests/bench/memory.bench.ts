/*
 * Walks through the framed pages of an athlete and a coach five times within one loaded
 * application, and reads the memory after the second and the last round.
 */
import { DANIEL, MARTA, type Person } from '../../backend/account/people.ts';
import { ADDRESSES, type Audience } from '../addresses.ts';
import { type Bench, comeToRest, type Figures, fullSpeed, memoryOf, slowVisitor } from './tools.ts';

const ROUNDS = 5;

/** Visits every page inside the frame several times, without reloading the application. */
async function walk(bench: Bench, member: Person, role: Audience, width: number): Promise<Figures> {
  const paths = Object.values(ADDRESSES)
    .flat()
    .filter(({ audience, framed, isEntry }) => framed && !isEntry && [role, 'everybody'].includes(audience))
    .map(({ path }) => path);
  const { page, device } = await slowVisitor(bench, width, member);
  await fullSpeed(device);
  await page.goto(bench.origin, { waitUntil: 'networkidle' });
  const start = await page.evaluate(() => performance.timeOrigin);

  const figures: Figures = {};
  for (let round = 1; round <= ROUNDS; round++) {
    for (const path of paths) {
      // replaceState changes the address without an event and without a longer history; the
      // popstate event sent by hand is what tells the application to go there.
      await page.evaluate((address) => {
        history.replaceState(null, '', address);
        dispatchEvent(new PopStateEvent('popstate'));
      }, path);
      await comeToRest(page, 100);
    }
    // By the end of round 2 each page has been visited twice, so what is loaded once and kept is
    // already in the figure that round 5 is compared with.
    if (round !== 2 && round !== ROUNDS) continue;
    await comeToRest(page, 1000);
    const aim = round === ROUNDS ? 'as after round 2' : '';
    figures[`The ${role}'s ${paths.length} pages at ${width}, round ${round}`] = {
      measured: await memoryOf(device),
      aim,
    };
  }
  // timeOrigin changes with a new document, and a reload would have emptied the memory and made
  // the figures meaningless.
  if (start !== (await page.evaluate(() => performance.timeOrigin))) throw new Error('The application was loaded anew');
  await page.context().close();
  return figures;
}

export default async function measure(bench: Bench): Promise<Figures> {
  return {
    ...(await walk(bench, MARTA, 'athlete', 1400)),
    ...(await walk(bench, MARTA, 'athlete', 390)),
    ...(await walk(bench, DANIEL, 'coach', 1400)),
  };
}
