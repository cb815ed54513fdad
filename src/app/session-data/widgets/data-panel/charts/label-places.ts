const ROW_HEIGHT = 22;
const EDGE = 5;
/** Estimates a label's width in pixels, generously. It can't be measured, as the label isn't on the page yet. */
const widthOf = (text: string) => 6.2 * text.length + 16;

/** Places labels side by side from the right, and starts a new row when the width `room` is used up. */
export function placeLabels<Label extends { text: string }>(labels: Label[], room: number) {
  let [taken, row] = [EDGE, 0];
  return labels.map((label) => {
    const width = widthOf(label.text);
    if (taken > EDGE && taken + width > room) [taken, row] = [EDGE, row + 1];
    const right = taken;
    taken += width;
    return { ...label, right, top: (row + 0.5) * ROW_HEIGHT };
  });
}
