/*
 * Starts the local server with PORT and APP_FOLDER, or their defaults, and prints its address.
 */
import { startLocalServer } from './local-server';

const server = await startLocalServer({
  port: Number(process.env['PORT'] ?? 8100),
  appFolder: process.env['APP_FOLDER'] ?? 'dist/app/browser',
});
console.log(`The app runs at ${server.url}`);
