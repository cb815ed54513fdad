import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import type { GeneticsData } from '#diagnostics/genetics/genetics.records';
import { EU_COUNTRIES } from '../constants/eu-countries';
import type { Country, NationalGoverningBody } from '../profile/account.records';
import { LocalstorageService } from '../session/localstorage.service';
import { ApiService, type RequestOptions } from './api.service';

@Service()
export class GlobalService {
  private readonly api = inject(ApiService);
  private readonly http = inject(HttpClient);
  private readonly session = inject(LocalstorageService);

  /** Sends a POST request with the body in an envelope, and adds the athlete's id to the body. */
  httpPost<Payload = unknown>(path: string, body: object = {}, options?: RequestOptions): Observable<Payload> {
    return this.api.postEnvelope(path, this.ofMember(body), options);
  }

  /** Like `httpPost`, for a write whose answer isn't needed. */
  httpSend(path: string, body: object = {}): Observable<void> {
    return this.api.sendEnvelope(path, this.ofMember(body));
  }

  /** Reads a JSON file that is part of the application. */
  readJSON<Content>(url: string): Observable<Content> {
    return this.http.get<Content>(url);
  }

  getCountries(): Observable<Country[]> {
    return this.readJSON('assets/data/countries-with-states.json');
  }

  /** Reads the sample results of a DNA test. They belong to a fictitious person, and are in English. */
  getGenetics(): Observable<GeneticsData> {
    return this.readJSON('assets/data/genetics-sample.json');
  }

  getNGBs(): Observable<NationalGoverningBody[]> {
    return this.api.read('/athletesvcs/athlete/ngb');
  }

  getRegions(): Observable<unknown[]> {
    return this.api.read('/vantrix/routes/regions', { query: { memberId: this.session.getMemberId() } });
  }

  isEUCountry(code: string): boolean {
    return EU_COUNTRIES.some((country) => country.code === code);
  }

  getBaseUrl(url: string | undefined): string | undefined {
    return url ? url.split('?')[0] : undefined;
  }

  /** Returns the query parameters of an address. If a name is repeated, its first value counts. */
  extractQueryStringFromUrl(url: string): Record<string, string> | undefined {
    if (!url.includes('?')) return undefined;
    return Object.fromEntries([...new URLSearchParams(url.slice(url.indexOf('?')))].reverse());
  }

  private ofMember(body: object): object {
    return { ...body, athleteId: this.session.getMemberId() };
  }
}
