/**
 * Formats whole seconds by a pattern such as "HH:mm:ss", "H:mm" or "m:ss". Hours go on past 24. If the pattern has no
 * hours, the minutes go on past 59 (65:30).
 */
export function formatDuration(seconds: number, pattern: string): string {
  const whole = Math.floor(Math.abs(seconds));
  const minutes = Math.floor(whole / 60);
  const parts: Record<string, number> = {
    h: Math.floor(minutes / 60),
    m: /h/i.test(pattern) ? minutes % 60 : minutes,
    s: /[hm]/i.test(pattern) ? whole % 60 : whole,
  };
  const text = pattern.replace(/HH?|hh?|mm?|ss?/g, (token) =>
    String(parts[token.charAt(0).toLowerCase()]).padStart(token.length, '0'),
  );
  return seconds <= -1 ? `-${text}` : text;
}
