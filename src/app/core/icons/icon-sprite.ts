import { PRELOADED, preloadedAddress } from '../platform/preloaded';

/** Puts the drawings into the page once. Were each icon to name the file, the browser would ask for it again and again. */
export async function loadIconSprite(): Promise<void> {
  const sprite = await fetch(preloadedAddress('./assets/icons.svg'), PRELOADED);
  if (!sprite.ok) throw new Error(`The icons could not be loaded (${sprite.status})`);
  document.body.append(new DOMParser().parseFromString(await sprite.text(), 'image/svg+xml').documentElement);
}
