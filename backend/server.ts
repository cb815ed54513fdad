import cors from '@fastify/cors';
import multipart from '@fastify/multipart';
import rateLimit from '@fastify/rate-limit';
import files from '@fastify/static';
import Fastify, { type FastifyError, type FastifyInstance } from 'fastify';
import { gzipSync } from 'node:zlib';
import { SERVICE_PATH } from '#core/http/service-path';
import type { Settings } from '../src/environments/settings.ts';
import { clockOf } from './account/clock.ts';
import { AREAS } from './areas.ts';
import { Refusal } from './kit/answers.ts';
import type { Context, Mail } from './kit/context.ts';
import { Events } from './kit/events.ts';
import { Router } from './kit/router.ts';
import { Store, type Table } from './kit/store.ts';
import { sendSecurityHeaders } from './security-headers.ts';
import { HELP_DESK_SIGN_ON } from './sign-in/help-desk.ts';
import { gateOf } from './sign-in/tokens.ts';

export const DEFAULT_DEMO_PASSWORD = 'Threshold-268';

export interface BackendOptions {
  /** The database file. */
  store?: string;
  /** The folder with the built application, if the back end serves that too. */
  app?: string;
  /** The settings with which the application was built. They name the hosts from which its pages may load content. */
  settings?: Partial<Settings>;
  /** The time at which the back end's clock starts. By default it shows the real time. */
  startTime?: Date;
  demoPassword?: string;
  /** Further origins that may send requests, such as the phone app's web view. */
  origins?: string[];
  /** The URL at which members open the application, if the back end doesn't listen there. */
  siteUrl?: string;
  /** Addresses of the proxies in front of the back end. Only they are trusted to name a request's original sender. */
  proxies?: string[];
  sendMail?: (mail: Mail) => void;
}

export interface Backend {
  server: FastifyInstance;
  context: Context;
  /** The mails that were sent, if no `sendMail` was given. */
  mails: Mail[];
}

/**
 * In milliseconds: how long receiving a request may take, and how long a connection may be without traffic, for example
 * while the back end reads a recorded file.
 */
const TIME_LIMITS = { requestTimeout: 5 * 60_000, connectionTimeout: 10 * 60_000 };
const HASHED_FILE = /-[\w-]{8}\.(js|css|woff2)(\.gz|\.br)?$/;
const seededAreas: Table<{ name: string }> = { name: 'seeded-areas', id: (area) => area.name };

/** Builds the whole back end and seeds its store. The server doesn't listen yet. */
export async function build(options: BackendOptions = {}): Promise<Backend> {
  const store = new Store(options.store ?? ':memory:');
  const clockOffset = options.startTime ? options.startTime.getTime() - Date.now() : 0;
  const now = () => new Date(Date.now() + clockOffset);
  const mails: Mail[] = [];
  const context: Context = {
    store,
    events: new Events(),
    now,
    today: (memberId) => clockOf(store, memberId)(context.now().getTime()).day,
    minuteOfDay: (memberId) => clockOf(store, memberId)(context.now().getTime()).minute,
    demoPassword: options.demoPassword ?? DEFAULT_DEMO_PASSWORD,
    siteUrl: () => options.siteUrl ?? (server.server.listening ? server.listeningOrigin : 'http://localhost'),
    backendUrl: () => options.settings?.API_ENDPOINT || context.siteUrl(),
    sendMail: options.sendMail ?? ((mail) => mails.push(mail)),
  };

  const server = Fastify({ forceCloseConnections: true, trustProxy: options.proxies, ...TIME_LIMITS });
  server.addHook('onClose', () => store.close());
  await sendSecurityHeaders(server, { ...options.settings, KORVID_URL: options.siteUrl }, options.app);
  await server.register(rateLimit, { global: false });
  await server.register(multipart, { limits: { fileSize: 50_000_000, files: 1, fields: 20 } });
  server.addContentTypeParser('application/x-www-form-urlencoded', { parseAs: 'string' }, (_request, form, done) =>
    done(null, Object.fromEntries(new URLSearchParams(String(form)))),
  );
  if (options.origins) {
    const methods = ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'];
    await server.register(cors, { origin: options.origins, methods, exposedHeaders: ['content-disposition'] });
  }
  refuseInEnvelopes(server);
  compressAnswers(server);
  directCaches(server);

  const router = new Router(server, context, gateOf(context));
  for (const area of AREAS) {
    area.routes(router, context);
    area.listen?.(context);
    if (!area.seed || store.get(seededAreas, area.name)) continue;
    store.transaction(() => {
      area.seed?.(context);
      store.put(seededAreas, { name: area.name });
    });
  }

  await serveApplication(server, options.app);
  return { server, context, mails };
}

function refuseInEnvelopes(server: FastifyInstance): void {
  server.setErrorHandler((failure: FastifyError | Refusal, _request, reply) => {
    const refusal = failure instanceof Refusal ? failure : refusalFor(failure);
    return reply.code(refusal.status).send(refusal.envelope);
  });
}

function refusalFor(failure: FastifyError): Refusal {
  if (failure.statusCode && failure.statusCode < 500) return new Refusal(failure.message, failure.statusCode);
  // Don't log a reset connection: a member may disconnect during an upload.
  if (failure.code !== 'ECONNRESET') console.error(failure);
  return new Refusal('Something went wrong. Please try again later.', 500);
}

/**
 * Compresses answers at the lowest level, which shrinks a recording of several hours to a third in a few milliseconds.
 */
function compressAnswers(server: FastifyInstance): void {
  server.addHook('onSend', async (request, reply, payload) => {
    const worthIt = typeof payload === 'string' && payload.length > 1024;
    if (!worthIt || !String(request.headers['accept-encoding']).includes('gzip')) return payload;
    reply.header('content-encoding', 'gzip').header('vary', 'accept-encoding');
    return gzipSync(payload, { level: 1 });
  });
}

/** Sets the cache headers. A member's data must not stay in the browser's cache after the sign-out. */
function directCaches(server: FastifyInstance): void {
  server.addHook('onSend', async ({ url }, reply) => {
    const lasting = reply.statusCode === 200 && HASHED_FILE.test(url);
    const forFile = lasting ? 'max-age=31536000, immutable' : 'no-cache';
    reply.header('cache-control', SERVICE_PATH.test(url) ? 'no-store' : forFile);
  });
}

async function serveApplication(server: FastifyInstance, app: string | undefined): Promise<void> {
  if (app) await server.register(files, { root: app, preCompressed: true, cacheControl: false });
  server.setNotFoundHandler((request, reply) => {
    const path = request.url.split('?')[0]!;
    const isPage = path === HELP_DESK_SIGN_ON || !(SERVICE_PATH.test(path) || /\.\w+$/.test(path));
    if (app && request.method === 'GET' && isPage) return reply.sendFile('index.html');
    return reply.code(404).send(new Refusal('There is nothing at this address.', 404).envelope);
  });
}
