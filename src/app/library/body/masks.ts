import { inject, Injector, Service } from '@angular/core';
import { NgxMaskPipe, provideNgxMask } from 'ngx-mask';

/**
 * Each method gives what stands in a field after something was typed or pasted at its end. The fields call these, and
 * do without the mask directive, because their forms hold a day or a number and not the text.
 */
@Service()
export class Masks {
  private readonly pipe = Injector.create({
    providers: [provideNgxMask(), { provide: NgxMaskPipe }],
    parent: inject(Injector),
  }).get(NgxMaskPipe);

  /** The digits of the text, each in the place of a 0 of the mask. */
  digits(text: string, mask: string): string {
    return this.pipe.transform(text.replace(/\D/g, ''), mask);
  }

  /** "03071989" and "3/7/1989" both become "03/07/1989". */
  day(text: string): string {
    const masked = this.digits(text.replace(/(?<!\d)\d(?=\D)/g, '0$&'), '00/00/0000');
    return /\D$/.test(text) && [2, 5].includes(masked.length) ? `${masked}/` : masked;
  }

  /** One digit of feet and two of inches: "510" becomes 5'10". */
  feet(text: string): string {
    const masked = this.digits(text, `0'00`);
    if (masked.length === 4) return `${masked}"`;
    return /\d\D$/.test(text) && masked.length === 1 ? `${masked}'` : masked;
  }
}

/** A comma counts as the point. It stays without decimals too, or the next digit would count as a whole one. */
export function maskNumber(text: string, digits: number, decimals = 0): string {
  const [whole = '', fraction] = text.replace(/[^\d.,]/g, '').split(/[.,]/);
  return whole.slice(0, digits) + (fraction !== undefined ? `.${fraction.slice(0, decimals)}` : '');
}

/** Null for what is no number. A correction in the middle of a text passes no mask, so a comma can still be there. */
export function readNumber(text: string): number | null {
  return /^\d+[.,]?\d*$/.test(text) ? Number(text.replace(',', '.')) : null;
}
