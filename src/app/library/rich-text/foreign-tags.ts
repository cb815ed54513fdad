import type Quill from 'quill';
import type { Parchment } from 'quill';

/**
 * Keeps words that a browser extension wraps while they are being written, for example in a `<mark>`: the editor takes
 * the tag off again. Without this, it would remove a tag that it doesn't know together with the word.
 */
export function unwrapForeignTags({ scroll }: Quill): void {
  const { registry } = scroll;
  const Inline = registry.query('inline') as typeof Parchment.InlineBlot;
  /** An element without formats, which the editor therefore unwraps. */
  class Foreign extends Inline {
    static override blotName = 'foreign';
    static override formats = () => undefined;
  }
  const query = registry.query.bind(registry);
  registry.query = (asked, scope) => query(asked, scope) ?? (asked instanceof HTMLElement ? Foreign : null);
}
