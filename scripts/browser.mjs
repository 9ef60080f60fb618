import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './programs.mjs';

const missing =
  'Browser tests need Chromium or Chrome. Install one of them, or set CHROMIUM_PATH to its program.';

/** How Playwright starts the system's browser. Without QUIC it keeps off closed networks. */
export function browserLaunch() {
  const executablePath = findBrowser();
  if (!executablePath) throw new Error(missing);
  return { executablePath, args: ['--disable-gpu', '--disable-quic'] };
}

/** Installs Chromium where this can be done without asking: on Debian as root. */
export async function installBrowser() {
  if (findBrowser()) return;
  if (process.platform !== 'linux' || process.getuid?.() !== 0 || !onPath('apt-get')) {
    throw new Error(missing);
  }
  const env = { DEBIAN_FRONTEND: 'noninteractive' };
  const update = await run('apt-get', ['update'], { env });
  const install = await run('apt-get', ['install', '-y', 'chromium'], { env });
  if (!findBrowser()) throw new Error(`${update.output}${install.output}\n${missing}`);
}

/** @returns {string | undefined} */
export function findBrowser() {
  const chosen = process.env['CHROMIUM_PATH'];
  if (chosen) {
    if (!isProgram(chosen)) throw new Error(`CHROMIUM_PATH names no program: ${chosen}`);
    return chosen;
  }
  return (
    ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
      .map(onPath)
      .find((file) => file) ?? usualPlaces().find(isProgram)
  );
}

function usualPlaces() {
  if (process.platform === 'darwin') {
    return [
      '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
      '/Applications/Chromium.app/Contents/MacOS/Chromium',
    ];
  }
  return ['PROGRAMFILES', 'PROGRAMFILES(X86)', 'LOCALAPPDATA'].flatMap((name) => {
    const folder = process.env[name];
    return folder ? [join(folder, 'Google/Chrome/Application/chrome.exe')] : [];
  });
}

/** @param {string} name */
function onPath(name) {
  const folders = (process.env['PATH'] ?? '').split(delimiter).filter((folder) => folder);
  return folders.map((folder) => join(folder, name)).find(isProgram);
}

/** @param {string} file */
function isProgram(file) {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
