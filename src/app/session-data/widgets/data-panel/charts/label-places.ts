const ROW_HEIGHT = 22;
const EDGE = 5;
/** A generous guess, in pixels: nothing is on the page yet that could be measured. */
const widthOf = (text: string) => 6.2 * text.length + 16;

/** Lays labels side by side from the right, and begins a new row where `room` ends. */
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
