/**
 * Returns which of the `count` bricks on the bike's side and on the run's side are filled, from left to right. A
 * negative score fills the bike's side and a positive one the run's, both from the middle outwards.
 */
export function bricksOf(count: number, score: number | string | null | undefined) {
  const positions = Array.from({ length: count }, (_, position) => position);
  return {
    bike: positions.map((position) => Number(score) < -(count - 1 - position)),
    run: positions.map((position) => position < Number(score)),
  };
}
