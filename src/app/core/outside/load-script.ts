const loading = new Map<string, Promise<void>>();

/** Adds a third party's script to the page, once. If loading fails, the next call tries again. */
export function loadScript(url: string, attributes: Record<string, string> = {}): Promise<void> {
  const load =
    loading.get(url) ??
    new Promise<void>((resolve, reject) => {
      const script = Object.assign(document.createElement('script'), { src: url, async: true });
      for (const [name, value] of Object.entries(attributes)) script.setAttribute(name, value);
      script.onload = () => resolve();
      script.onerror = () => {
        loading.delete(url);
        script.remove();
        reject(new Error(`Could not load a script from ${new URL(script.src).host}`));
      };
      document.head.append(script);
    });
  loading.set(url, load);
  return load;
}
