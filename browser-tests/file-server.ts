import { existsSync, readFileSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import { extname, join, resolve } from 'node:path';

const ROOT = resolve(import.meta.dirname, '..');
const FILES = join(ROOT, 'dist/pwa');
const EXAMPLE_ENDPOINT = 'https://api.example.com';

const TYPES: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
};

/** Returns the headers that the README recommends to operators, so that exactly these are tested. */
function advisedHeaders(endpoint: string): Record<string, string> {
  const block = /```http\n(.+?)\n```/s.exec(readFileSync(join(ROOT, 'README.md'), 'utf8'))![1]!;
  const lines = block.replaceAll(EXAMPLE_ENDPOINT, endpoint).replaceAll(/\n +/g, ' ').split('\n');
  return Object.fromEntries(lines.map((line) => line.split(/: (.+)/, 2)));
}

/** Sets the back end's address in the built code. The build normally does so, but a test learns its port too late. */
const withEndpoint = (code: string, endpoint: string) =>
  code.replace(/\bAPI_ENDPOINT:(``|"")/, `API_ENDPOINT:"${endpoint}"`);

/** Serves the web build as described in the README. It needs nothing of the back end but the address. */
export function fileServer(endpoint: () => string): Server {
  return createServer((request, answer) => {
    const { pathname } = new URL(request.url!, 'http://files');
    const file = join(FILES, extname(pathname) ? pathname : 'index.html');
    if (request.method !== 'GET' || !existsSync(file)) return void answer.writeHead(404).end();

    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    const content = readFileSync(file);
    answer.writeHead(200, { 'Content-Type': type, ...advisedHeaders(endpoint()) });
    answer.end(file.endsWith('.js') ? withEndpoint(content.toString(), endpoint()) : content);
  });
}
