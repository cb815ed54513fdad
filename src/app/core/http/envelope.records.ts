export interface RequestHeader {
  accessToken?: string;
  /** An empty string means "no position" when signing in. */
  latitude?: number | string | null;
  longitude?: number | string | null;
}

export interface RequestEnvelope<Body = unknown> {
  header: RequestHeader;
  body: Body;
}

export interface ServiceEnvelope<Payload = unknown> {
  header: { status: 'success' | 'error'; accessToken?: string };
  body: { response: Payload };
  code?: number;
}

/** The payload of a refusal. */
export interface ServiceError {
  code: string;
  msg: string;
}
