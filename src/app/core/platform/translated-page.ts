/**
 * Keeps the page up to date while the browser translates it. The browser replaces each text node by a `<font>` with the
 * translation, but Angular keeps updating and removing the text node. So when a text changes, its node returns to the
 * page, for the browser to translate it again. When a text is removed, its translation is removed too.
 */
export function followTranslation(): void {
  const translations = new WeakMap<Node, ChildNode>();
  /** Texts that have changed since the browser may have read them. Their translation is outdated when it arrives. */
  const changed = new WeakSet<Node>();

  const observer = new MutationObserver((records) => {
    // The browser may insert the translation and remove the text in one step or in two.
    let font: Node | undefined;
    let text: Node | undefined;
    for (const { type, target, oldValue, addedNodes, removedNodes } of records) {
      if (type === 'characterData') {
        // Angular inserts a text node before it fills it, so the browser hasn't read an empty one.
        if (oldValue) changed.add(target);
        showIfChanged(target);
      }
      if (addedNodes[0]?.nodeName === 'FONT') font = addedNodes[0];
      if (removedNodes[0]?.nodeName === '#text') text = removedNodes[0];
      if (font && text) {
        remember(text, font as ChildNode);
        font = text = undefined;
      }
    }
  });
  // Watch the texts from the start: those of the first page change while the browser is translating them.
  observer.observe(document.body, { childList: true, subtree: true, characterDataOldValue: true });

  Text.prototype.remove = function () {
    translations.get(this)?.remove();
    CharacterData.prototype.remove.call(this);
  };

  function remember(text: Node, translation: ChildNode): void {
    translations.set(text, translation);
    observer.observe(text, { characterDataOldValue: true });
    showIfChanged(text);
  }

  function showIfChanged(text: Node): void {
    const translation = translations.get(text);
    if (translation?.parentNode && changed.delete(text)) translation.replaceWith(text);
  }
}
