import { Pipe, type PipeTransform } from '@angular/core';

/** Replaces a pattern in a text. A string is read as a regular expression too, but only its first match is replaced. */
@Pipe({ name: 'replace' })
export class ReplacePipe implements PipeTransform {
  transform(text: string | null | undefined, pattern: string | RegExp, replacement: string): string {
    return text && pattern ? text.replace(new RegExp(pattern), replacement) : (text ?? '');
  }
}
