import { InjectionToken } from '@angular/core';
import { environment } from '#environment';

/** The addresses of the back end and the product's web applications. */
export interface ModuleData {
  baseApiUrl: string;
  deviceConnectionRedirectUrl: string;
  korvidUrl: string;
  runQorUrl: string;
  vantrixURL: string;
}

export const moduleData = new InjectionToken<ModuleData>('moduleData', {
  factory: () => ({
    baseApiUrl: environment.API_ENDPOINT,
    deviceConnectionRedirectUrl: environment.KORVID_URL,
    korvidUrl: environment.KORVID_URL,
    runQorUrl: environment.RUNQOR_URL,
    vantrixURL: environment.VANTRIX_URL,
  }),
});
