const TOKEN = /^var\((--[\w-]+)\)$/;

function paint(text: string, read: (token: string) => string): string {
  const token = TOKEN.exec(text)?.[1];
  const color = token && read(token);
  // The build writes transparent colours as hex or with spaces, as in `rgb(0 0 0 / 0.5)`. ECharts needs hex or commas.
  const parts = /^rgba?\((.+)\)$/.exec(color ?? '')?.[1];
  return parts ? `rgba(${parts.split(/[\s,/]+/).join()})` : color || text;
}

/** Returns a copy in which CSS variables are replaced by their values, since a canvas can't resolve them. */
export function withTokens<Value>(value: Value, read: (token: string) => string): Value {
  if (typeof value === 'string') return paint(value, read) as Value;
  if (Array.isArray(value)) return value.map((item: unknown) => withTokens(item, read)) as Value;
  if (!value || Object.getPrototypeOf(value) !== Object.prototype) return value;
  return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, withTokens(field, read)])) as Value;
}

const text = { color: 'var(--text-muted)', fontFamily: 'var(--font)', fontSize: 12, fontWeight: 500 };
const axis = {
  axisLine: { lineStyle: { color: 'var(--control-line)' } },
  axisTick: { show: false },
  axisLabel: { ...text, hideOverlap: true },
  nameTextStyle: text,
  splitLine: { lineStyle: { color: 'var(--line)' } },
};

/** The default look of charts, for everything that a chart's `option` doesn't set. */
export const KIT_THEME = {
  animation: false,
  textStyle: { fontFamily: text.fontFamily },
  grid: { top: 8, right: 2, bottom: 26, left: 2 },
  categoryAxis: axis,
  valueAxis: axis,
  timeAxis: axis,
  line: { symbol: 'circle', symbolSize: 8, lineStyle: { width: 1.5 } },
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
