import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { textIn } from '../kit/fields.ts';
import { randomFor } from '../kit/random.ts';
import type { Router } from '../kit/router.ts';
import type { Store } from '../kit/store.ts';

/** The path of the drawings that the seed's coaches have instead of photos. */
const PATH = '/dipsvc/file/drawing';

const tint = (hue: number, lightness: number) => `hsl(${Math.round(hue)} 38% ${lightness}%)`;

function keep(store: Store, name: string, height: number, shapes: string): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="${height}" viewBox="0 0 400 ${height}">${shapes}</svg>`;
  store.putFile(`drawing/${name}`, Buffer.from(svg));
  return `${PATH}/${name}`;
}

/** Stores a portrait, and returns its path. */
export function drawPortrait(store: Store, coachId: number): string {
  const hue = (coachId * 67) % 360;
  const shapes = [
    `<path d="M0 0h400v400H0z" fill="${tint(hue, 88)}"/>`,
    `<ellipse cx="200" cy="410" rx="150" ry="140" fill="${tint(hue, 42)}"/>`,
    `<circle cx="200" cy="175" r="80" fill="${tint(26, 42 + (coachId % 5) * 9)}"/>`,
    `<path d="M118 160a82 76 0 0 1 164 0h44v14H118z" fill="${tint(hue, 30)}"/>`,
  ];
  return keep(store, `portrait-${coachId}.svg`, 400, shapes.join(''));
}

/** Stores a picture of hills above a lake, and returns its path. */
export function drawLandscape(store: Store, name: string): string {
  const random = randomFor(name);
  const hue = 90 + 170 * random();
  const ridge = (top: number, lightness: number) => {
    const peaks = [0, 80, 160, 240, 320, 400].map((x) => `${x},${Math.round(top + 60 * random())}`);
    return `<polygon points="0,300 ${peaks.join(' ')} 400,300" fill="${tint(hue, lightness)}"/>`;
  };
  const shapes = [
    `<path d="M0 0h400v300H0z" fill="${tint(hue + 40, 90)}"/>`,
    `<circle cx="${Math.round(60 + 280 * random())}" cy="64" r="28" fill="#f6c85f"/>`,
    ridge(95, 66),
    ridge(155, 44),
    `<path d="M0 240h400v60H0z" fill="${tint(205, 58)}"/>`,
  ];
  return keep(store, `${name}.svg`, 300, shapes.join(''));
}

export function drawingRoutes(router: Router, { store }: Context): void {
  router.open('GET', `${PATH}/:name`, ({ params, reply }) => {
    const bytes = store.getFile(`drawing/${textIn(params, 'name')}`) ?? refuse('This picture does not exist.', 404);
    reply.type('image/svg+xml');
    return bytes;
  });
}
