import { computed, inject, Service } from '@angular/core';
import { answerOf } from '#core/http/answer-of';
import { GlobalService } from '#core/http/global.service';
import { retriedResource } from '#core/http/retried-resource';
import type { Country } from '#core/profile/account.records';

const FIRST = ['US', 'CA', 'AU'];

const rankOf = ({ code }: Country) => (FIRST.includes(code) ? FIRST.indexOf(code) : FIRST.length);

/** The countries with their states, read once for all forms. */
@Service()
export class CountriesService {
  private readonly global = inject(GlobalService);

  readonly file = retriedResource({ stream: () => this.global.getCountries() });
  private readonly answer = answerOf(this.file);
  /** The countries, with the US, Canada and Australia first. Empty until they have been read. */
  readonly countries = computed(() => [...(this.answer() ?? [])].sort((one, other) => rankOf(one) - rankOf(other)));

  /** Returns the country's name, or the code itself if the country isn't in the list. */
  nameOf(code: string): string {
    return this.find(code)?.name ?? code;
  }

  statesOf(code: string): Country['states'] {
    return this.find(code)?.states ?? [];
  }

  private find(code: string): Country | undefined {
    return this.countries().find((country) => country.code === code);
  }
}
