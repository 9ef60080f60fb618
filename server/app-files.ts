import express, { type RequestHandler } from 'express';

/** Such as "main-7XQ2KD4A.js": another content has another name. */
const HASHED = /-[A-Z0-9]{8}\.\w+$/;

/** The built app: files that never change may be kept, all others are asked for again. */
export function appFiles(folder: string): RequestHandler {
  return express.static(folder, {
    setHeaders: (response, path) => {
      const caching = HASHED.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache';
      response.setHeader('Cache-Control', caching);
    },
  });
}
