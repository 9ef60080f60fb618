import { mkdirSync, mkdtempSync, rmSync, symlinkSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { packagesAreCurrent } from './packages.mjs';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'project-'));
  write('package-lock.json', 2000);
});
afterEach(() => rmSync(folder, { recursive: true }));

it('asks for an installation when there is none, only half of one, or an old one', () => {
  expect(packagesAreCurrent(folder)).toBe(false);
  mkdirSync(join(folder, 'node_modules'));
  expect(packagesAreCurrent(folder)).toBe(false);
  write('node_modules/.package-lock.json', 1000);
  expect(packagesAreCurrent(folder)).toBe(false);
  write('node_modules/.package-lock.json', 3000);
  expect(packagesAreCurrent(folder)).toBe(true);
});

it('leaves linked packages to the work tree that owns them', () => {
  mkdirSync(join(folder, 'other'));
  symlinkSync(join(folder, 'other'), join(folder, 'node_modules'), 'junction');
  expect(packagesAreCurrent(folder)).toBe(true);
});

function write(name, seconds) {
  writeFileSync(join(folder, name), '');
  utimesSync(join(folder, name), seconds, seconds);
}
