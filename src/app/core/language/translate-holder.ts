import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/**
 * Lets plain functions, which can't inject a service, translate texts. Created at start-up, before any of them runs.
 */
@Service()
export class TranslateHolder {
  private static instance?: TranslateHolder;

  readonly translateService = inject(TranslateService);

  constructor() {
    TranslateHolder.instance = this;
  }

  static GetInstance(): TranslateHolder | undefined {
    return TranslateHolder.instance;
  }

  static instant(key: string, parameters?: Record<string, unknown>): string {
    return String(TranslateHolder.instance?.translateService.instant(key, parameters) ?? key);
  }
}
