import type Quill from 'quill';

/**
 * Keeps words that a browser extension wraps while they are being written, for example in a `<mark>`: takes the tag off
 * before the editor library sees it. The library would remove a tag that it doesn't know together with the word.
 */
export function unwrapForeignTags(editor: Quill): void {
  const { root, scroll } = editor;
  editor.on('scroll-before-update', (_source: string, changes: MutationRecord[]) => {
    const foreign = [...root.querySelectorAll('*')].filter((element) => !scroll.query(element));
    if (!foreign.length) return;
    const restoreCursor = cursorIn(root);
    for (const element of foreign) element.replaceWith(...element.childNodes);
    restoreCursor();
    root.normalize();
    changes.push(...scroll.observer.takeRecords());
    // The library inserts the text anew, which moves the cursor.
    editor.once('scroll-update', cursorIn(root));
  });
}

/** Returns a function that puts the cursor back to its present place in the text. */
function cursorIn(root: HTMLElement): () => void {
  const selection = getSelection()!;
  const { anchorNode, anchorOffset, focusNode, focusOffset } = selection;
  return () => {
    if (root.contains(anchorNode)) selection.setBaseAndExtent(anchorNode!, anchorOffset, focusNode!, focusOffset);
  };
}
