import { TestBed } from '@angular/core/testing';
import { setUp } from '#core/testing';
import { CoachCompensationService } from './coach-compensation.service';

function start() {
  const { http, signInCoach } = setUp();
  signInCoach();
  return { http, service: TestBed.inject(CoachCompensationService) };
}

it('marks a payment as processed', () => {
  const { http, service } = start();
  service.processPayment(501, '2026-04-30', true).subscribe();
  const { request } = http.expectOne(() => true);
  expect([request.method, request.urlWithParams.split('/compensation/')[1], request.body]).toEqual([
    'POST',
    'payment-processed/501?compensationDate=2026-04-30&paymentProcessed=true',
    {},
  ]);
});

it.each([
  [{ code: 200 }, 200, ['announced', 'done']],
  [{ code: 400 }, 200, ['announced', 'failed']],
  [{}, 502, ['failed']],
])('announces a rate change that is answered with %j and status %i as %j', (body, status, expected) => {
  const { http, service } = start();
  const heard: string[] = [];
  service.isCoachPayUpdated.subscribe(() => heard.push('announced'));
  service.adjustCoachPayRate([]).subscribe({ next: () => heard.push('done'), error: () => heard.push('failed') });
  http.expectOne(() => true).flush(body, { status, statusText: '-' });
  expect(heard).toEqual(expected);
});
