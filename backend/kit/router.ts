import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { refuse } from './answers.ts';
import type { Caller, Gate } from './caller.ts';
import type { Context } from './context.ts';
import { type Fields, fieldsOf, isAbsent, requirePlainData } from './fields.ts';
import { type Allowance, Limit } from './limit.ts';
import { Turns } from './turns.ts';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

export interface OpenCall {
  params: Fields;
  query: Fields;
  /**
   * The `body` of the envelope or, if the JSON was sent without an envelope, all of it. A form with a file has the JSON
   * in its field `uploadMetaData`.
   */
  body: Fields;
  /** The `header` of an envelope. */
  header: Fields;
  file?: { name: string; type: string; bytes: Buffer };
  request: FastifyRequest;
  reply: FastifyReply;
}

export interface Call extends OpenCall {
  caller: Caller;
  token: string;
}

/** Returns the answer to a request. Synchronous, because each request is one transaction. */
type Handle<Kind, Prepared> = (call: Kind, prepared: Prepared) => unknown;

/**
 * Answers a request. Asynchronous work, such as hashing or another process, goes into `prepare`, which runs before the
 * transaction. `prepare` may refuse the request, but must not write. Other requests run meanwhile, so the token is
 * checked again afterwards, and `handle` must read again the records that it relies on.
 */
type Handler<Kind, Prepared> =
  Handle<Kind, void> | { prepare: (call: Kind) => Promise<Prepared>; handle: Handle<Kind, Prepared> };

interface Permissions {
  /** Whether the request may name any coach, not only the athlete's coaches. */
  anyCoach?: boolean;
  /** Whether the body's `athleteId` may contain the caller's own token instead of an id. */
  tokenAsId?: boolean;
  /** Whether the administrator may name any member. */
  administrator?: boolean;
}

const ATHLETE_ID_FIELDS = ['athleteId', 'athelteId', 'memberId'];
const LARGEST_OPEN_BODY = 64_000;
/** How many uploads from one member are received at once. Each is held in memory. */
const MOST_UPLOADS = 3;
/**
 * How long an upload may pause before it is aborted. Otherwise, the upload from a phone that has lost its connection
 * would never end, and so block later uploads.
 */
const LONGEST_SILENCE_MS = 45_000;

/**
 * Registers routes by who may call them. Except for open routes, the router checks the bearer token and the member ids
 * in path, query and body before the handler runs. Athletes may only name themselves and their coaches, and coaches
 * only themselves and their athletes, unless `Permissions` allow more. The handler must check other ids (a session, a
 * file) against `caller.id`.
 */
export class Router {
  readonly #server: FastifyInstance;
  readonly #context: Context;
  readonly #gate: Gate;
  readonly #uploads = new Turns(MOST_UPLOADS);

  constructor(server: FastifyInstance, context: Context, gate: Gate) {
    this.#server = server;
    this.#context = context;
    this.#gate = gate;
  }

  /**
   * Registers a route for anybody, signed in or not. It accepts no uploads, with which strangers could fill the memory.
   */
  open<Prepared>(method: Method, url: string, handler: Handler<OpenCall, Prepared>): void {
    this.#server.route({
      method,
      url,
      bodyLimit: LARGEST_OPEN_BODY,
      handler: async (request, reply) => {
        if (request.isMultipart()) refuse('No file is taken here.', 415);
        return this.#run(handler, await readCall(request, reply));
      },
    });
  }

  /** Registers a route for athletes, and for coaches who act as one. */
  athlete<Prepared>(method: Method, url: string, handler: Handler<Call, Prepared>, permissions?: Permissions): void {
    this.#closed(method, url, handler, 'athlete', permissions);
  }

  /** Registers a route for coaches who use their own token. */
  coach<Prepared>(method: Method, url: string, handler: Handler<Call, Prepared>, permissions?: Permissions): void {
    this.#closed(method, url, handler, 'coach', permissions);
  }

  /** Registers a route for everybody who is signed in. */
  member<Prepared>(method: Method, url: string, handler: Handler<Call, Prepared>): void {
    this.#closed(method, url, handler);
  }

  limit(allowance: Allowance): Limit {
    return new Limit(this.#server, allowance);
  }

  #closed<Prepared>(
    method: Method,
    url: string,
    handler: Handler<Call, Prepared>,
    kind?: Caller['kind'],
    permissions: Permissions = {},
  ): void {
    this.#server.route({
      method,
      url,
      handler: async (request, reply) => {
        const token = /^Bearer (.+)$/.exec(request.headers.authorization ?? '')?.[1] ?? refuse('Please sign in.', 401);
        const caller = this.#gate.callerOf(token);
        if (kind && caller.kind !== kind) refuse(`Only for ${kind === 'coach' ? 'coaches' : 'athletes'}.`, 403);
        const answer = async () => {
          const sent = await readCall(request, reply);
          // An upload may have taken minutes to arrive, and the token may have been revoked meanwhile.
          const call = { ...sent, caller: this.#gate.callerOf(token), token };
          this.#checkIds(call, permissions);
          return this.#run(handler, call, token);
        };
        return request.isMultipart() ? this.#uploads.take(caller.id, answer) : answer();
      },
    });
  }

  async #run<Kind, Prepared>(handler: Handler<Kind, Prepared>, call: Kind, token?: string): Promise<unknown> {
    const { store } = this.#context;
    if (typeof handler === 'function') return store.transaction(() => handler(call));
    const prepared = await handler.prepare(call);
    if (token !== undefined) this.#gate.callerOf(token);
    return store.transaction(() => handler.handle(call, prepared));
  }

  #checkIds({ caller, token, params, query, body: sent, request }: Call, permissions: Permissions): void {
    const { anyCoach, tokenAsId, administrator } = permissions;
    if (administrator && this.#gate.isAdministrator(caller.id)) return;
    const body = tokenAsId && sent['athleteId'] === token ? { ...sent, athleteId: caller.id } : sent;
    const isCoach = caller.kind === 'coach';
    const mayName = (id: number) => id === caller.id || (isCoach && this.#gate.coachesAthlete(caller.id, id));
    // An athlete's request may name the athlete's coach, the acting coach, or -1 for no coach.
    const ownCoaches = isCoach ? [caller.id] : [caller.actingCoachId, this.#gate.coachIdOf(caller.id), -1];
    const checks: [string[], (id: number) => boolean][] = [
      [[...ATHLETE_ID_FIELDS, 'userId', 'coachrunas'], mayName],
      [['coachId'], (id) => anyCoach || ownCoaches.includes(id)],
    ];

    const bodies = Array.isArray(body) ? body.map(fieldsOf) : [body];
    for (const fields of [params, query, ...bodies, { coachrunas: request.headers['coachrunas'] }] as Fields[]) {
      for (const [names, allowed] of checks) {
        const foreign = names.some((name) => !isAbsent(fields[name]) && !allowed(Number(fields[name])));
        if (foreign) refuse('This belongs to another member.', 403);
      }
    }
  }
}

async function readCall(request: FastifyRequest, reply: FastifyReply): Promise<OpenCall> {
  const { sent, file } = request.isMultipart() ? await readForm(request) : { sent: request.body, file: undefined };
  requirePlainData(sent);
  const outer = fieldsOf(sent);
  const isEnvelope = Object.keys(outer).every((name) => name === 'header' || name === 'body');
  return {
    params: fieldsOf(request.params),
    query: fieldsOf(request.query),
    body: isEnvelope && !Array.isArray(outer) ? fieldsOf(outer['body']) : outer,
    header: fieldsOf(outer['header']),
    file,
    request,
    reply,
  };
}

async function readForm(request: FastifyRequest): Promise<{ sent: unknown; file: OpenCall['file'] }> {
  // If the sender has disconnected while the upload waited for its turn, reading the form would never end.
  if (request.raw.destroyed) refuse('The upload has been broken off.');
  const silence = setTimeout(() => request.raw.destroy(), LONGEST_SILENCE_MS);
  request.raw.on('data', () => silence.refresh());
  let sent: unknown;
  let file: OpenCall['file'];
  try {
    for await (const part of request.parts()) {
      if (part.type === 'file') file = { name: part.filename, type: part.mimetype, bytes: await part.toBuffer() };
      else if (part.fieldname === 'uploadMetaData') sent = parseMetaData(part.value);
    }
  } finally {
    clearTimeout(silence);
  }
  return { sent, file };
}

function parseMetaData(value: unknown): unknown {
  try {
    return typeof value === 'string' ? JSON.parse(value) : value;
  } catch {
    return refuse('"uploadMetaData" is not valid JSON.');
  }
}
