/** Widgets paint with the branding variables, so that a partner's colours can take their place at run time. */
export function applyBrandingColors(): void {
  const root = document.documentElement;
  const styles = getComputedStyle(root);
  for (const use of ['border', 'background']) {
    root.style.setProperty(`--hv-branding-${use}-color`, styles.getPropertyValue(`--hv-korvid-brand-${use}-color`));
  }
}
