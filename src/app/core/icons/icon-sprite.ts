import { PRELOADED, preloadedAddress } from '../platform/preloaded';

/**
 * Adds the file with all icons to the page, where each icon finds its drawing. If the icons referred to the file
 * instead, the browser would load it repeatedly.
 */
export async function loadIconSprite(): Promise<void> {
  const sprite = await fetch(preloadedAddress('./assets/icons.svg'), PRELOADED);
  if (!sprite.ok) throw new Error(`The icons could not be loaded (${sprite.status})`);
  document.body.append(new DOMParser().parseFromString(await sprite.text(), 'image/svg+xml').documentElement);
}
