import { TestBed } from '@angular/core/testing';
import { ROUTE_MAP } from '#core/outside/route-map';
import { setUp } from '#core/testing';
import { drawingOf } from './route-drawing';
import { RoutesMapWrapperComponent } from './routes-map-wrapper.component';

const trackOf = (...points: [number, number][]) => points.map(([lat, lng]) => ({ lat, lng }));

it.each([
  ['far north, where a degree east is half as long', trackOf([59.9, 10], [60.1, 10.4]), 1, [0, 100], [100, 0]],
  ['across the date line', trackOf([-0.1, 179.8], [0.1, -179.8]), 2, [0, 100], [100, 0]],
  ['of a single point', trackOf([48.1, 11.5]), 1, [50, 50], [50, 50]],
])('draws a track %s in true proportions', (_, track, ratio, start, finish) => {
  const drawing = drawingOf(track, false);
  const near = (values: number[]) => values.map((value) => expect.closeTo(value, 1));
  expect([drawing.ratio, ...Object.values(drawing.start), ...Object.values(drawing.finish)]).toEqual(
    near([ratio, ...start, ...finish]),
  );
});

it('hands the positions to the maps service, and draws the track itself when that cannot be reached', async () => {
  const draw = vi.fn().mockRejectedValue(new Error('Offline'));
  vi.spyOn(console, 'error').mockImplementationOnce(() => undefined);
  setUp({ provide: ROUTE_MAP, useValue: { draw } });
  const trackpoints = [{ latitude: 0, longitude: 0 }, { latitude: '48.1', longitude: '11.5' }, { latitude: null }];
  const fixture = TestBed.createComponent(RoutesMapWrapperComponent);
  fixture.componentRef.setInput('linkedData', [{ trackpoints }]);
  fixture.componentRef.setInput('selectedDataFileIdx', 0);

  await vi.waitFor(() => expect(fixture.nativeElement.textContent).toMatch(/Start\s*Finish/));
  expect(draw.mock.calls[0]!.slice(1)).toEqual([trackOf([48.1, 11.5]), { lat: 48.1, lng: 11.5 }]);
});
