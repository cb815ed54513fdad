import { inject, Injector, Service } from '@angular/core';
import { NgxMaskPipe, provideNgxMask } from 'ngx-mask';

/**
 * Formats the text of a field after something was typed or pasted at its end. The fields call these methods instead of
 * using the mask directive, because their value in the form is a day or a number, not the text.
 */
@Service()
export class Masks {
  private readonly pipe = Injector.create({
    providers: [provideNgxMask(), { provide: NgxMaskPipe }],
    parent: inject(Injector),
  }).get(NgxMaskPipe);

  /** Formats the text's digits with `mask`, in which each 0 stands for a digit. */
  digits(text: string, mask: string): string {
    return this.pipe.transform(text.replace(/\D/g, ''), mask);
  }

  /** Formats a date: "03071989" and "3/7/1989" both become "03/07/1989". */
  day(text: string): string {
    const masked = this.digits(text.replace(/(?<!\d)\d(?=\D)/g, '0$&'), '00/00/0000');
    return /\D$/.test(text) && [2, 5].includes(masked.length) ? `${masked}/` : masked;
  }

  /** Formats a height with one digit for feet and two for inches: "510" becomes 5'10". */
  feet(text: string): string {
    const masked = this.digits(text, `0'00`);
    if (masked.length === 4) return `${masked}"`;
    return /\d\D$/.test(text) && masked.length === 1 ? `${masked}'` : masked;
  }
}

/**
 * Limits the number of digits before and after the point. A comma becomes a point. The point stays even if no decimals
 * are allowed: without it, the next digit would be added to the whole number.
 */
export function maskNumber(text: string, digits: number, decimals = 0): string {
  const [whole = '', fraction] = text.replace(/[^\d.,]/g, '').split(/[.,]/);
  return whole.slice(0, digits) + (fraction !== undefined ? `.${fraction.slice(0, decimals)}` : '');
}

/**
 * Returns null if the text isn't a number. Accepts a decimal comma too, since the mask replaces it only in text that is
 * typed at the end.
 */
export function readNumber(text: string): number | null {
  return /^\d+[.,]?\d*$/.test(text) ? Number(text.replace(',', '.')) : null;
}
