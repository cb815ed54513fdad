import type { ServiceEnvelope, ServiceError } from '#core/http/envelope.records';

export function success<Payload>(response: Payload, accessToken?: string): ServiceEnvelope<Payload> {
  return { header: { status: 'success', accessToken }, body: { response } };
}

/** Thrown to refuse a request: undoes what the request wrote, and answers with the reason in an envelope. */
export class Refusal extends Error {
  readonly status: number;
  readonly code: string;

  constructor(message: string, status = 400, code = String(status)) {
    super(message);
    this.status = status;
    this.code = code;
  }

  get envelope(): ServiceEnvelope<ServiceError | ServiceError[]> {
    return { header: { status: 'error' }, body: { response: { code: this.code, msg: this.message } } };
  }
}

class ListedRefusal extends Refusal {
  override get envelope(): ServiceEnvelope<ServiceError[]> {
    return { header: { status: 'error' }, body: { response: [{ code: this.code, msg: this.message }] } };
  }
}

/**
 * Runs `work`. If it refuses the request, the answer contains the reason in a list. Clients expect this form for a few
 * kinds of requests.
 */
export function refusingWithList<Result>(work: () => Result): Result {
  try {
    return work();
  } catch (failure) {
    throw failure instanceof Refusal ? new ListedRefusal(failure.message, failure.status, failure.code) : failure;
  }
}

export function refuse(message: string, status?: number, code?: string): never {
  throw new Refusal(message, status, code);
}
