import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import express from 'express';

export interface LocalServer {
  /** Such as "http://localhost:8100". */
  url: string;
  close(): Promise<void>;
}

/** Serves the built app and stands in for the service, at one address. */
export async function startLocalServer(options: {
  port: number;
  appFolder: string;
}): Promise<LocalServer> {
  const app = express();
  app.disable('x-powered-by');
  app.get('/rest/server/ping', (_request, response) => void response.json({ success: true }));
  app.use(express.static(options.appFolder));

  const server = await listen(createServer(app), options.port);
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}

function listen(server: Server, port: number): Promise<Server> {
  return new Promise((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, () => resolve(server));
  });
}
