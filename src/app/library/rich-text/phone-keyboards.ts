import type Quill from 'quill';

/**
 * Keeps the cursor behind what a phone's keyboard has inserted. Such a keyboard may send a word and its space right
 * after each other, and several lines in one piece, for example from its clipboard.
 */
export function followPhoneKeyboards(editor: Quill): void {
  const { composition, root, selection } = editor;

  // In the first word after a format was chosen, the library would set the cursor 1 ms too late: by then, the space
  // may have come, and the next word would be put in front of it.
  editor.on('composition-before-end', () => {
    if (!selection.cursor.parent) return;
    selection.composing = false;
    const place = selection.cursor.restore();
    // Setting the cursor would take the focus away from another field.
    if (place && selection.hasFocus()) selection.setNativeRange(place.startNode, place.startOffset);
  });

  // The browser would put the cursor into the last word of several lines.
  root.addEventListener('beforeinput', (event) => {
    const text = event.inputType === 'insertText' && event.data?.replaceAll('\r\n', '\n');
    if (!text || !text.includes('\n') || event.defaultPrevented || composition.isComposing) return;
    event.preventDefault();
    editor.clipboard.onPaste(editor.getSelection(true), { text });
  });
}
