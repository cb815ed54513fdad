import { onPullDown } from './pull-down';

it.each([
  ['one finger', 1, 1],
  ['one finger of two, which enlarge the page', 2, 0],
])('a sheet that is dragged down by %s', (_, fingers, pulls) => {
  const sheet = document.createElement('div');
  const pulled = vi.fn();
  onPullDown(sheet, pulled);
  const touch = (type: string, ...places: number[]) =>
    sheet.dispatchEvent(Object.assign(new Event(type), { touches: places.map((clientY) => ({ clientY })) }));

  touch('touchstart', 300);
  if (fingers > 1) touch('touchstart', 300, 200);
  touch('touchmove', ...[400, 150].slice(0, fingers));
  touch('touchend');

  expect(pulled).toHaveBeenCalledTimes(pulls);
});
