import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import type uPlot from 'uplot';

const LIBRARY = readFileSync(`${import.meta.dirname}/../../node_modules/uplot/dist/uPlot.iife.min.js`, 'utf8');

/** The milliseconds from the arrival of a ride's file to its chart, and those that each zoom step takes. */
export interface ChartTimes {
  afterArrival: number;
  zooms: number[];
}

/**
 * Measures a page that does nothing but draw a file, with the lightest chart library there is. Our own chart is
 * compared with it. It first draws as many curves as a session's page shows at first, then zooms with all of them.
 */
export async function timeBareChart(page: Page, origin: string, path: string, token: string): Promise<ChartTimes> {
  await page.goto(`${origin}/3rdpartylicenses.txt`);
  await page.evaluate(LIBRARY);
  return page.evaluate(
    async ({ path, token }) => {
      const { uPlot: Plot } = globalThis as unknown as { uPlot: typeof uPlot };
      const painted = () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
      const answer = await fetch(path, { headers: { authorization: `Bearer ${token}` } });
      const [{ trackpoints }] = (await answer.json()) as [{ trackpoints: Record<string, string>[] }];

      const start = Date.parse(trackpoints[0]!['dateTime']!);
      const seconds = trackpoints.map(({ dateTime }) => (Date.parse(dateTime!) - start) / 1000);
      const draw = (fields: string[]) =>
        new Plot(
          {
            width: 850,
            height: 256,
            scales: { x: { time: false } },
            series: [{}, ...fields.map((scale) => ({ scale, stroke: 'green' }))],
            axes: [{}],
          },
          [seconds, ...fields.map((field) => trackpoints.map((sample) => Number(sample[field])))],
          document.body,
        );
      draw(['watts', 'heartRateBpm']);
      await painted();
      const file = performance.getEntriesByType('resource').find(({ name }) => name.endsWith(path));
      const afterArrival = performance.now() - (file as PerformanceResourceTiming).responseEnd;

      const plot = draw(['watts', 'heartRateBpm', 'altitudeMeters', 'speed']);
      const [middle, half] = [seconds.at(-1)! / 2, seconds.at(-1)! / 2];
      const zooms = [];
      for (const factor of [2, 4, 8, 4, 2, 1]) {
        await painted();
        const before = performance.now();
        plot.setScale('x', { min: middle - half / factor, max: middle + half / factor });
        await painted();
        zooms.push(performance.now() - before);
      }
      return { afterArrival, zooms };
    },
    { path, token },
  );
}
