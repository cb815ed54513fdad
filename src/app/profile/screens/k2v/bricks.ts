/** Which bricks of a row are filled, from left to right. A score fills its own side, from the middle outwards. */
export function bricksOf(count: number, score: number | string | null | undefined) {
  const positions = Array.from({ length: count }, (_, position) => position);
  return {
    bike: positions.map((position) => Number(score) < -(count - 1 - position)),
    run: positions.map((position) => position < Number(score)),
  };
}
