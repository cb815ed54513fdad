import { Component, input, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { answer, setUp } from '#core/testing';
import { ChartComponent } from '#library/chart/chart.component';
import { GeneticsConnectPageComponent } from './genetics/genetics-connect-page.component';
import { QuellspanModalComponent } from './quellspan/quellspan-modal.component';
import { QuellspanComponent } from './quellspan/quellspan.component';
import { TrainingStressChartsComponent } from './weekly/training-stress-charts.component';

@Component({ selector: 'lib-chart', template: '{{ summary() }}' })
class ChartWithoutCanvas {
  readonly option = input();
  readonly summary = input('');
}

/** Renders a screen in its version for runners. Requests whose URL contains `path` are answered with `payload`. */
async function render(screen: Type<unknown>, flag: string, path = '', payload: unknown = null): Promise<HTMLElement> {
  TestBed.overrideComponent(TrainingStressChartsComponent, {
    remove: { imports: [ChartComponent] },
    add: { imports: [ChartWithoutCanvas] },
  });
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const fixture = TestBed.createComponent(screen);
  fixture.componentRef.setInput(flag, true);
  TestBed.tick();
  for (const one of http.match(() => true)) one.flush(answer(one.request.url.includes(path) ? payload : null));
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}

it('draws the weeks of running, and offers no other discipline', async () => {
  const series = (discipline: string, totalPlanned: number) => ({
    discipline,
    trainingSessionStress: [{ startDateOfWeek: Date.UTC(2026, 4, 4), totalPlanned }],
  });
  const page = await render(TrainingStressChartsComponent, 'isRunOnly', '/ulv', [
    series('bike', 300),
    series('run', 120),
  ]);
  expect(page.querySelectorAll('lib-dropdown-menu')).toHaveLength(2);
  expect(page.querySelector('lib-chart')?.textContent).toContain('May 4 - May 10: Planned 120');
});

it('rates running alone, without pictures', async () => {
  const profile = { bikeQvx: { sessionType: 'bike' }, runQvx: { sessionType: 'run', aspw: '7', aspwCoach: '-1' } };
  const page = await render(QuellspanComponent, 'isRunQor', 'quellspan', profile);
  expect([page.querySelectorAll('section').length, page.querySelector('.disc')]).toEqual([4, null]);
  expect(page.querySelector('[role=meter]')?.getAttribute('aria-valuenow')).toBe('7');
});

it.each([QuellspanModalComponent, GeneticsConnectPageComponent])('speaks of the running app: %#', async (screen) => {
  const { textContent } = await render(screen, 'isRunQor');
  expect(textContent).toContain('RunQor');
  expect(textContent).not.toMatch(/Korvid|discipline/);
});
