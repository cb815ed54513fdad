/** Sets the branding colours, in which widgets are drawn, to Korvid's own. A partner's can replace them at run time. */
export function applyBrandingColors(): void {
  const root = document.documentElement;
  const styles = getComputedStyle(root);
  for (const use of ['border', 'background']) {
    root.style.setProperty(`--hv-branding-${use}-color`, styles.getPropertyValue(`--hv-korvid-brand-${use}-color`));
  }
}
