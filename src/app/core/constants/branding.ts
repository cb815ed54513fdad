/**
 * Sets the branding colours, which widgets use for borders and backgrounds, to those of Korvid. They are CSS variables,
 * so that a partner's colours can replace them at run time.
 */
export function applyBrandingColors(): void {
  const root = document.documentElement;
  const styles = getComputedStyle(root);
  for (const use of ['border', 'background']) {
    root.style.setProperty(`--hv-branding-${use}-color`, styles.getPropertyValue(`--hv-korvid-brand-${use}-color`));
  }
}
