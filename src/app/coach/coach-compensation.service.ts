import { inject, Service } from '@angular/core';
import { type Observable, Subject, tap } from 'rxjs';
import { ApiService, type RequestOptions } from '#core/http/api.service';
import { isRefusal } from '#core/http/failures';
import type { Id } from '#core/ids';
import type { AdjustmentType } from './compensation-terms';
import type {
  CoachAdjustedPay,
  CoachCompensationSummary,
  CoachPayRateChange,
  CompensationFrozenStatus,
  CompensationOverride,
} from './compensation.records';

const PATH = '/athletesvcs/coach/compensation';

const asCoach = (query?: RequestOptions['query']): RequestOptions => ({ signedFor: 'coach', query });

/**
 * Reads and changes the pay of coaches. To select a month, pass any of its days: in the form "13052026" as a
 * `compensationMonth`, but in the form "2026-05-13" as a `compensationDate`.
 */
@Service()
export class CoachCompensationService {
  private readonly api = inject(ApiService);
  private readonly rateAnswers = new Subject<boolean>();

  /** Emits when the back end has accepted or refused a change to pay rates. */
  readonly isCoachPayUpdated = this.rateAnswers.asObservable();

  getCoachCompensationSummary(
    coachId: Id,
    compensationMonth: string,
    useNewCompensationStructure: boolean,
  ): Observable<CoachCompensationSummary> {
    const query = { compensationMonth, useNewCompensationStructure: useNewCompensationStructure || undefined };
    return this.api.read(`${PATH}/${coachId}`, asCoach(query));
  }

  getCoachReportFrozenStatus(compensationDate: string): Observable<CompensationFrozenStatus> {
    return this.api.read(`${PATH}/compensation-frozen`, asCoach({ compensationDate }));
  }

  updateAdjustedPayOrNotes(entry: CoachAdjustedPay, compensationMonth: string, coachId: Id): Observable<unknown> {
    const { adjustedPay, adjustedPayNotes, adjustmentType } = entry;
    return this.post('adjusted-pay', { coachId, compensationMonth, adjustedPay, adjustedPayNotes, adjustmentType });
  }

  deleteAdjustedPayOrNotes(
    adjustmentType: AdjustmentType,
    compensationMonth: string,
    coachId: Id,
  ): Observable<unknown> {
    return this.api.send(
      'DELETE',
      `${PATH}/adjusted-pay/${coachId}`,
      null,
      asCoach({ adjustmentType, compensationMonth }),
    );
  }

  processPayment(coachId: Id, compensationDate: string, paymentProcessed: boolean): Observable<unknown> {
    return this.post(`payment-processed/${coachId}`, {}, { compensationDate, paymentProcessed });
  }

  adjustCoachPayRate(changes: CoachPayRateChange[]): Observable<unknown> {
    return this.postRates('athlete-rates', changes);
  }

  setDefaultCoachPayRate(changes: CoachPayRateChange[]): Observable<unknown> {
    return this.postRates('athlete-rates-set-to-default', changes);
  }

  compensationOverride(coachId: Id, compensationDate: string, override: CompensationOverride): Observable<unknown> {
    return this.post('override', { coachId, compensationDate, ...override });
  }

  private postRates(path: string, changes: CoachPayRateChange[]): Observable<unknown> {
    const announce = () => this.rateAnswers.next(true);
    return this.post(path, changes).pipe(
      tap({ next: announce, error: (failure: unknown) => isRefusal(failure) && announce() }),
    );
  }

  private post(path: string, body: unknown, query?: RequestOptions['query']): Observable<unknown> {
    return this.api.send('POST', `${PATH}/${path}`, body, asCoach(query));
  }
}
