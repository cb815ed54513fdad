const TOKEN = /^var\((--[\w-]+)\)$/;
const FULL_STRENGTH = /^opaque\((.+)\)$/;

/** The kit's channel colours are half transparent; a thin line needs them at full strength. */
export const opaque = (color: string): string => `opaque(${color})`;

function paint(text: string, read: (token: string) => string): string {
  const inner = FULL_STRENGTH.exec(text)?.[1];
  const token = TOKEN.exec(inner ?? text)?.[1];
  const color = token ? read(token) : inner;
  if (!color) return text;

  // The build writes a transparent colour in either notation. ECharts reads only the one with commas, and hex.
  const [red, green, blue, alpha = '1'] = /^rgba?\((.+)\)$/.exec(color)?.[1]?.split(/[\s,/]+/) ?? [];
  if (blue) return `rgba(${red},${green},${blue},${inner ? 1 : alpha})`;
  return inner ? color.replace(/^(#\w{6})\w\w$|^(#\w{3})\w$/, '$1$2') : color;
}

/** A canvas knows no CSS variables, so they are looked up. Data is passed on untouched. */
export function withTokens<Value>(value: Value, read: (token: string) => string): Value {
  if (typeof value === 'string') return paint(value, read) as Value;
  if (Array.isArray(value)) return value.map((item: unknown) => withTokens(item, read)) as Value;
  if (!value || Object.getPrototypeOf(value) !== Object.prototype) return value;
  const fields = Object.entries(value).map(([key, field]) => [
    key,
    key === 'dataset' ? field : withTokens(field, read),
  ]);
  return Object.fromEntries(fields) as Value;
}

const text = { color: 'var(--text-muted)', fontFamily: 'var(--font)', fontSize: 12, fontWeight: 500 };
const axis = {
  axisLine: { lineStyle: { color: 'var(--control-line)' } },
  axisTick: { show: false },
  axisLabel: { ...text, hideOverlap: true },
  nameTextStyle: text,
  splitLine: { lineStyle: { color: 'var(--line)' } },
};

/** What holds where an option says nothing. */
export const KIT_THEME = {
  animation: false,
  textStyle: { fontFamily: text.fontFamily },
  grid: { top: 8, right: 2, bottom: 26, left: 2 },
  categoryAxis: axis,
  valueAxis: axis,
  timeAxis: axis,
  line: { symbol: 'circle', symbolSize: 8, lineStyle: { width: 1.5 } },
  markLine: { symbol: 'none', silent: true, lineStyle: { type: [4, 4], width: 2 } },
  tooltip: {
    confine: true,
    transitionDuration: 0,
    padding: 0,
    borderWidth: 0,
    backgroundColor: 'transparent',
    extraCssText: 'box-shadow: none; z-index: 1;',
    axisPointer: { lineStyle: { color: 'var(--control-line)' } },
  },
};
