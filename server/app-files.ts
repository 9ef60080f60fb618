import { readFileSync, statSync } from 'node:fs';
import { basename, extname, resolve, sep } from 'node:path';
import { gzipSync } from 'node:zlib';
import express, { type RequestHandler, Router } from 'express';

/** Such as "main-7XQ2KD4A.js": another content has another name. */
const HASHED = /^(main|chunk|styles|worker)-[\w-]{8}\.\w+$|-[A-Z0-9]{8}\.woff2$/;

const COMPRESSED = /\.(js|css)$/;

/** The built app: files that never change may be kept, all others are asked for again. */
export function appFiles(folder: string): RequestHandler {
  return Router()
    .use(compressedOnce(resolve(folder)))
    .use(
      express.static(folder, {
        setHeaders: (response, path) => response.setHeader('Cache-Control', caching(path)),
      }),
    );
}

function caching(path: string): string {
  return HASHED.test(basename(path)) ? 'public, max-age=31536000, immutable' : 'no-cache';
}

/** As a server that users reach has them: scripts and styles wait compressed. */
function compressedOnce(folder: string): RequestHandler {
  const files = new Map<string, Buffer>();
  return (request, response, next) => {
    const path = resolve(folder, `.${request.path}`);
    const wanted = COMPRESSED.test(path) && path.startsWith(folder + sep);
    if (!wanted || !request.acceptsEncodings('gzip')) return next();
    const { mtimeMs } = statSync(path, { throwIfNoEntry: false }) ?? {};
    if (mtimeMs === undefined) return next();
    const key = `${path} ${mtimeMs}`;
    const content = files.get(key) ?? gzipSync(readFileSync(path));
    files.set(key, content);
    response
      .type(extname(path))
      .set({
        'Cache-Control': caching(path),
        'Content-Encoding': 'gzip',
        Vary: 'Accept-Encoding',
      })
      .send(content);
  };
}
