import { placeLabels } from './label-places';

it('gives a long label more room, and begins a new row before the edge of the chart', () => {
  const labels = ['Geschwindigkeit:32,75 kph', 'HR:146 bpm', 'Trittfrequenz:88'].map((text) => ({ text }));
  const [speed, heartRate, cadence] = placeLabels(labels, 310);
  expect(heartRate!.top).toBe(speed!.top);
  expect(heartRate!.right).toBeGreaterThan(160);
  expect(cadence!.right).toBe(speed!.right);
  expect(cadence!.top).toBeGreaterThan(speed!.top + 20);
});
