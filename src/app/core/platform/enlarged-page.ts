/** At a smaller scale, the page still looks as if it had its original size. */
const ENLARGED_SCALE = 1.05;

/** Whether the member has enlarged the page with two fingers. One finger then moves the page, and must not swipe. */
export const isEnlarged = (): boolean => (window.visualViewport?.scale ?? 1) > ENLARGED_SCALE;

/**
 * Sets `--touch-enlarged` while the page is enlarged. An element that reserves some directions for its swipes has
 * `touch-action: var(--touch-enlarged, …)`, so that a finger can then move the page in all of them.
 */
export function followEnlargement(): void {
  const { style } = document.documentElement;
  const update = () => style.setProperty('--touch-enlarged', isEnlarged() ? 'auto' : null);
  // A page that is loaded again keeps its scale.
  update();
  window.visualViewport?.addEventListener('resize', update);
}
