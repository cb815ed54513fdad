import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiPaths } from '#core/constants/app-constants';
import { ONLY_READS } from '#core/http/api.service';
import { GlobalService } from '#core/http/global.service';
import { FORM_TITLES, FORM_TYPE_IDS, resultFieldOf } from './form-types';
import type { ProgressItem } from './progress-item';
import type {
  SwimFormAnswers,
  SwimFormRecord,
  SwimFormResult,
  SwimFormType,
  SwimFormTypeId,
} from './swim-form.records';

const ATHLETE = '/athletesvcs/athlete/';

@Service()
export class SwimFormService {
  private readonly global = inject(GlobalService);

  swimForm(): Observable<SwimFormRecord | null> {
    return this.global.httpPost(ATHLETE + ApiPaths.swimFormGet, {}, ONLY_READS);
  }

  saveSwimFormDiagnostics(answers: SwimFormAnswers): Observable<unknown> {
    return this.global.httpPost(ATHLETE + ApiPaths.swimFormSave, answers);
  }

  savePrimarySwimForm(typeId: SwimFormTypeId): Observable<unknown> {
    return this.global.httpSend(ATHLETE + ApiPaths.swimForm + typeId);
  }

  getSwimFormTypes(language?: string): Observable<SwimFormType[]> {
    return this.global.readJSON(`assets/data/swimformtype-${language || 'en'}.json`);
  }

  fetchFormMatchProgressItems(result?: SwimFormResult | null): ProgressItem[] | undefined {
    if (!result) return undefined;
    return FORM_TYPE_IDS.map((id) => ({ title: FORM_TITLES[id], perc: Number(result[resultFieldOf(id)]) || 0 }));
  }
}
