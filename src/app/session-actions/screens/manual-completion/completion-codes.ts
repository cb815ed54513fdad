/** A choice in a list of the completion dialog. Stored as `code`, and shown as `prefix` and the translated `label`. */
export interface CodeOption {
  code: number;
  label: string;
  prefix?: string;
}

export const WARMUP_COMPLETIONS: CodeOption[] = [1, 2, 3].map((code) => ({
  code,
  label: `manuallyComplete.completionText${code}`,
}));

export const MAIN_SET_COMPLETIONS: CodeOption[] = [
  ...['120+', 110, 100, 90, 80, 70, 60, 50, 40, 30, 20, 10, 0].map((percent, index) => ({
    code: index + 1,
    prefix: `${percent}%`,
    label: 'manuallyComplete.ofIntensity',
  })),
  { code: 14, label: 'manuallyComplete.didDifferentSession' },
];

export const INTERFERENCES: CodeOption[] = [
  'none',
  'weather',
  'mechanical',
  'accident',
  'newInjury',
  'recentInjury',
  'oldInjury',
  'illness',
  'nutrition',
  'other',
].map((name, code) => ({ code, label: `manuallyComplete.interferenceOptions.${name}` }));

const NO_INTERFERENCE = 0;

/** Selects or deselects one of the `INTERFERENCES`. "None" excludes all others. */
export function toggleInterference(codes: number[], code: number): number[] {
  if (code === NO_INTERFERENCE) return [code];
  const others = codes.filter((each) => each !== NO_INTERFERENCE && each !== code);
  return codes.includes(code) ? others : [...others, code];
}
