import { Pipe, type PipeTransform } from '@angular/core';

/** A pattern given as text is a regular expression too, and replaces its first match only. */
@Pipe({ name: 'replace' })
export class ReplacePipe implements PipeTransform {
  transform(text: string | null | undefined, pattern: string | RegExp, replacement: string): string {
    return text && pattern ? text.replace(new RegExp(pattern), replacement) : (text ?? '');
  }
}
