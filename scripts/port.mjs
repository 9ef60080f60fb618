import { createServer } from 'node:net';

/** The port that the app is served at, once it is sure that nothing else uses it. */
export async function freePort() {
  const port = process.env['PORT'] || '8100';
  if (!/^\d+$/.test(port) || Number(port) > 65535) {
    throw new Error(`PORT must be a number up to 65535, not "${port}".`);
  }
  await new Promise((resolve, reject) => {
    const probe = createServer();
    probe.once('error', (/** @type {NodeJS.ErrnoException} */ error) =>
      reject(error.code === 'EADDRINUSE' ? new Error(inUse(port)) : error),
    );
    probe.listen(Number(port), () => probe.close(resolve));
  });
  return port;
}

/** @param {string} port */
function inUse(port) {
  return `Port ${port} is in use. End the program that uses it, or set PORT to another number.`;
}
