// Serves the browser build of the app: its files, and its one page for every address within the app.

import { createHash } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { getMimeType } from 'hono/utils/mime';
import type { App } from './app';
import { notFound } from './refusal';

const PAGE = '/index.html';
/** The app talks to whoever served its page, so one build fits any port. Payments are simulated here, and so are cards. */
const OWN_ADDRESS =
  '<script>globalThis.ruvo={apiUrl:location.origin,edgeUrl:location.origin,testCards:true}</script>';
/** For the page's own `<script>`s: any other that got into it doesn't run. */
const INLINE_SCRIPT = /<script>(.*?)<\/script>/gs;
/** The bundler names files by a digest of their content. */
const HASHED = /[.-][0-9a-f]{32}[.@]/;
/** The build has its files in these, too, the smallest first. */
const ENCODINGS = [
  { encoding: 'br', ending: '.br' },
  { encoding: 'gzip', ending: '.gz' },
];

interface WebFile {
  bytes: Uint8Array<ArrayBuffer>;
  compressed: { encoding: string; bytes: Uint8Array<ArrayBuffer> }[];
  headers: Record<string, string>;
}

/** Each file is read only once, since every new browser asks for all of them. */
const files = new Map<string, Promise<WebFile | null>>();

export function webBuild(app: App, folder: string) {
  const file = (path: string) => {
    const name = join(folder, path);
    const known = files.get(name) ?? load(name, path);
    files.set(name, known);
    return known;
  };

  app.get('*', async (c) => {
    const path = c.req.path === '/' ? PAGE : c.req.path;
    const isPage = c.req.header('accept')?.includes('text/html');
    const found = (await file(path)) ?? (isPage ? await file(PAGE) : null);
    if (!found) throw notFound('file');
    const { bytes, compressed, headers } = found;
    const accepted = c.req.header('accept-encoding')?.split(/[\s,;]+/) ?? [];
    const smaller = compressed.find(({ encoding }) => accepted.includes(encoding));
    if (!smaller) return c.body(bytes, 200, headers);
    return c.body(smaller.bytes, 200, { ...headers, 'content-encoding': smaller.encoding });
  });
}

async function load(name: string, path: string): Promise<WebFile | null> {
  const read = await readFile(name).catch(() => null);
  if (!read) return null;
  const page = path === PAGE ? String(read).replace('<head>', `<head>${OWN_ADDRESS}`) : null;
  const bytes = new Uint8Array(page ? Buffer.from(page) : read);
  const type = getMimeType(path) ?? 'application/octet-stream';
  return {
    bytes,
    compressed: page ? [] : await readCompressed(name),
    headers: {
      'content-type': type,
      'cache-control': HASHED.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache',
      vary: 'accept-encoding',
      'x-content-type-options': 'nosniff',
      ...(page && { 'content-security-policy': securityPolicy(page) }),
    },
  };
}

async function readCompressed(name: string): Promise<WebFile['compressed']> {
  const found = ENCODINGS.map(async ({ encoding, ending }) => {
    const bytes = await readFile(name + ending).catch(() => null);
    return bytes ? [{ encoding, bytes: new Uint8Array(bytes) }] : [];
  });
  return (await Promise.all(found)).flat();
}

/** What the page may do. Whoever hosts the app should send the like, or another site could frame it and steal clicks. */
function securityPolicy(page: string): string {
  const digests = Array.from(page.matchAll(INLINE_SCRIPT), ([, script = '']) =>
    createHash('sha256').update(script).digest('base64'),
  );
  return [
    "default-src 'self'",
    // The reader of QR codes is WebAssembly.
    `script-src 'self' 'wasm-unsafe-eval' ${digests.map((digest) => `'sha256-${digest}'`).join(' ')}`,
    // Fonts, animations and the design system write styles into the page.
    "style-src 'self' 'unsafe-inline'",
    "font-src 'self' data:",
    // People may choose a server of their own, anywhere.
    'connect-src * ws: wss: data: blob:',
    'img-src * data: blob:',
    'media-src * data: blob:',
    "worker-src 'self' blob:",
    "object-src 'none'",
    "base-uri 'none'",
    "form-action 'self'",
    "frame-ancestors 'none'",
  ].join('; ');
}
