/*
 * Measures the diagnostics with a long history: the request for two years of daily rows, the
 * upload of a genome file of 25 MB, and the scroll and zoom steps of a chart in the browser. The
 * longer season is planned first, since the rows and the chart are read from the same store
 * afterwards.
 */
import { athleteOf } from '../../backend/account/members.ts';
import { MARTA } from '../../backend/account/people.ts';
import { GENES } from '../../backend/diagnostics/genetics/catalogue.ts';
import { planUntil } from '../../backend/schedule/season/planner.ts';
import { seasons } from '../../backend/schedule/season/seasons.ts';
import {
  type Bench,
  type Figures,
  fullSpeed,
  medianOf,
  milliseconds,
  seconds,
  slowVisitor,
  timeRequest,
} from './tools.ts';

const GENOME_BYTES = 25_000_000;

/** Plans two years of training for Marta, as the seed's season is shorter. */
function planTwoYears({ backend: { context } }: Bench): void {
  const { store } = context;
  store.put(seasons, { ...store.get(seasons, MARTA.id)!, start: '2025-05-12' });
  store.transaction(() => planUntil(context, athleteOf(store, MARTA.id), '2025-05-12', '2027-05-16'));
}

/**
 * The filler lines have 27 bytes: 25,000,000 / 27 is about 925,925.9, and repeat drops the
 * fraction, which gives 24,999,975 bytes. The lines with known markers come last, so a reader from
 * the top meets them after all the others.
 */
function genomeForm(): FormData {
  const line = (marker: string, genotype: string) => `${marker}\t7\t123456789\t${genotype}\n`;
  const unknown = line('rs987654321', 'AG');
  const known = GENES.map(({ marker, effect }) => line(marker, effect + effect));
  const form = new FormData();
  form.append('file', new Blob([unknown.repeat(GENOME_BYTES / unknown.length), ...known]), 'genome.txt');
  return form;
}

async function timeSteps(bench: Bench): Promise<{ scroll: number; zoom: number }> {
  const { page, device } = await slowVisitor(bench, 1400);
  await fullSpeed(device);
  await page.goto(`${bench.origin}/my-metrics/fsr`);
  await page.locator('lib-chart-legend li').first().waitFor();
  for (const name of ['Bike', 'Run']) await page.getByRole('checkbox', { name }).click();

  // The clock runs inside the page, so the time Playwright takes to find the button and pass on
  // the result is left out.
  const press = (name: string) =>
    page.getByRole('button', { name, exact: true }).evaluate(async (button: HTMLElement) => {
      const start = performance.now();
      button.click();
      // Wait for two frames: the second one starts once the first has been painted.
      for (let count = 0; count < 2; count++) await new Promise(requestAnimationFrame);
      return performance.now() - start;
    });
  for (let count = 0; count < 3; count++) await press('Zoom out');
  for (const series of ['RTS', 'Readiness']) await press(series);
  // Scrolling alternates between two directions, so the view does not drift away. A zoom sample
  // presses two buttons but passes on only the second time, that of zooming out; zooming in merely
  // prepares the step.
  return {
    scroll: await medianOf((run) => press(run % 2 ? 'Reverse' : 'Forward')),
    zoom: await medianOf(() => press('Zoom in').then(() => press('Zoom out'))),
  };
}

export default async function measure(bench: Bench): Promise<Figures> {
  planTwoYears(bench);
  const rows = await medianOf(() =>
    timeRequest(bench, '/athletesvcs/athlete/training-stress-metrics?startDate=13052025&endDate=13052027'),
  );
  const genome = await timeRequest(bench, '/geneticsvcs/athlete/genetics/manual/upload', genomeForm());
  const { scroll, zoom } = await timeSteps(bench);
  return {
    'Two years of daily rows': { measured: milliseconds(rows), aim: '150 ms' },
    'Scroll step at one year, full speed': { measured: milliseconds(scroll), aim: '100 ms' },
    'Zoom step to one year, full speed': { measured: milliseconds(zoom), aim: '100 ms' },
    'Genome file of 25 MB': { measured: seconds(genome), aim: '2 s' },
  };
}
