import helmet from '@fastify/helmet';
import type { FastifyInstance } from 'fastify';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Settings } from '../src/environments/settings.ts';

const SELF = "'self'";
const MAPS_SCRIPTS = ['https://*.googleapis.com', 'https://*.gstatic.com'];
const MAPS_PICTURES = ['https://*.google.com', 'https://*.googleusercontent.com', 'https://*.ggpht.com'];

function originsOf(addresses: (string | undefined)[]): string[] {
  return addresses.flatMap((address = '') => (/^https?:/i.test(address) && URL.parse(address)?.origin) || []);
}

function hostsIn(list = ''): string[] {
  return (list.match(/[^\s,]+/g) ?? []).map((host) => (host.includes('://') ? host : `https://${host}`));
}

/** Returns the hashes of the page's inline scripts. The build adds one, which enables the style sheet. */
function inlineScriptsOf(app: string | undefined): string[] {
  const page = app && join(app, 'index.html');
  const scripts = page && existsSync(page) ? readFileSync(page, 'utf8').match(/(?<=<script>).+?(?=<\/script>)/gs) : [];
  return (scripts ?? []).map((script) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`);
}

/**
 * Returns the content security policy. Scripts may only come from the application itself, from the hosts in
 * `SCRIPT_HOSTS` and in settings whose names end in `_SCRIPT`, and from the maps service if it is used. Other content,
 * such as data, pictures, styles and frames, may come from every host in the settings.
 */
function contentPolicy(settings: Partial<Settings>, app: string | undefined): Record<string, string[]> {
  const { MAPS_KEY, VIDEO_HOST, TRUSTED_HOSTS, CONTENT_HOSTS, SCRIPT_HOSTS } = settings;
  const scripts = [
    ...originsOf(Object.entries(settings).map(([name, value]) => (name.endsWith('_SCRIPT') ? value : ''))),
    ...hostsIn(SCRIPT_HOSTS),
    ...(MAPS_KEY ? MAPS_SCRIPTS : []),
  ];
  const hosts = new Set([
    ...scripts,
    ...originsOf(Object.values(settings)),
    ...[TRUSTED_HOSTS, CONTENT_HOSTS, VIDEO_HOST && `${VIDEO_HOST},*.${VIDEO_HOST}`].flatMap((list) => hostsIn(list)),
    ...(MAPS_KEY ? MAPS_PICTURES : []),
  ]);
  return {
    // One list for all kinds of content, because the service worker fetches everything as data, whatever its kind.
    'default-src': [SELF, 'data:', 'blob:', ...hosts],
    'script-src': [SELF, ...inlineScriptsOf(app), ...scripts],
    'worker-src': [SELF, 'blob:'],
    // The framework, the charts and the editor all add inline styles to the page.
    'style-src': [SELF, "'unsafe-inline'", ...hosts],
    'frame-src': [SELF, ...hosts],
    'form-action': [SELF, ...hosts],
    'base-uri': [SELF],
    'object-src': ["'none'"],
    'frame-ancestors': ["'none'"],
  };
}

/**
 * Adds the security headers to all answers. `app` is the folder with the built application. The back end's own pages
 * have a stricter policy: see `plainPage`.
 */
export async function sendSecurityHeaders(server: FastifyInstance, settings: Partial<Settings>, app?: string) {
  await server.register(helmet, {
    contentSecurityPolicy: { useDefaults: false, directives: contentPolicy(settings, app) },
    frameguard: { action: 'deny' },
    // The video host plays nothing for a page that doesn't send its origin.
    referrerPolicy: { policy: 'strict-origin' },
    // The phone app has another origin, and shows our pictures and videos too.
    crossOriginResourcePolicy: { policy: 'cross-origin' },
    // Sister applications and device platforms open in windows that must be able to communicate with ours.
    crossOriginOpenerPolicy: false,
    // Whether to require HTTPS is up to the server that holds the certificate.
    strictTransportSecurity: false,
  });
}
