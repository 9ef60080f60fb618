/*
 * Runs completeIosProject on the iOS template that ships with the Capacitor CLI, unpacked with tar
 * into a new temporary folder for each test. TEMPLATE, package.json and node_modules are found by
 * relative paths, so the tests must run from the project's root. Property lists and the Xcode
 * project are parsed before they are checked. The names that plugins need come from their own
 * README files, so installing another plugin can make the first test fail until the completed
 * project covers it.
 */
import { execFileSync } from 'node:child_process';
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import plist from 'plist';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import xcode from 'xcode';
import { completeIosProject } from './ios-project.mjs';

const TEMPLATE = 'node_modules/@capacitor/cli/assets/ios-spm-template.tar.gz';

let folder = '';
/**
 * The unpacked app is in App, which has a further App inside, hence names such as App/Info.plist.
 * join drops an empty name, so file('') is the outer folder that completeIosProject takes.
 */
const file = (name) => join(folder, 'App', name);
const read = (name) => readFileSync(file(name), 'utf8');
const parsed = (name) => plist.parse(read(name));

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  folder = mkdtempSync(join(tmpdir(), 'ios-'));
  execFileSync('tar', ['-xzf', TEMPLATE, '-C', folder]);
});
afterEach(() => rmSync(folder, { recursive: true }));

/** What the installed plugins' own instructions name. */
function askedByPlugins(pattern) {
  const { dependencies } = JSON.parse(readFileSync('package.json', 'utf8'));
  // A dependency counts as a plugin when its package has an entry named ios at its top level;
  // devDependencies are not looked at.
  const plugins = Object.keys(dependencies).filter((name) =>
    readdirSync(`node_modules/${name}`).includes('ios'),
  );
  const manuals = plugins.map((name) => readFileSync(`node_modules/${name}/README.md`, 'utf8'));
  // The pattern needs the g flag, or match would give only the first name. Without any match it
  // gives null, which Set turns into an empty list.
  return [...new Set(manuals.join('\n').match(pattern))];
}

it('gives an iPhone what the plugins ask for', () => {
  completeIosProject(file(''));
  const info = parsed('App/Info.plist');
  const permissions = askedByPlugins(/NS\w+UsageDescription/g);
  // Guards the loop below, which would pass without checking anything if the manuals yielded no
  // names.
  expect(permissions).toContain('NSCameraUsageDescription');
  for (const permission of permissions) expect(info[permission], permission).toMatch(/\w/);
  expect(info['CFBundleIdentifier']).toBe('$(PRODUCT_BUNDLE_IDENTIFIER)');
  expect(info['CFBundleURLTypes']).toEqual([
    expect.objectContaining({ CFBundleURLSchemes: ['duduzozivoderevode'] }),
  ]);
  expect(info['LSApplicationQueriesSchemes']).toContain('vidodoredezi');

  const reasons = parsed('App/PrivacyInfo.xcprivacy')['NSPrivacyAccessedAPITypes'];
  // The lists must be equal, so a category that no manual names, or one entered twice, fails as
  // well.
  expect(reasons.map(({ NSPrivacyAccessedAPIType }) => NSPrivacyAccessedAPIType).sort()).toEqual(
    askedByPlugins(/NSPrivacyAccessedAPICategory\w+/g).sort(),
  );
  expect(parsed('App/App.entitlements')).toEqual({
    'aps-environment': 'development',
    'com.apple.developer.networking.wifi-info': true,
  });
});

it('names new files and the version in the Xcode project, and changes nothing twice', () => {
  completeIosProject(file(''));
  const path = file('App.xcodeproj/project.pbxproj');
  const project = xcode.project(path).parseSync();
  const resources = project.pbxResourcesBuildPhaseObj().files.map(({ comment }) => comment);
  expect(resources).toContain('PrivacyInfo.xcprivacy in Resources');
  const { version } = JSON.parse(readFileSync('package.json', 'utf8'));
  for (const build of ['Debug', 'Release']) {
    expect(project.getBuildProperty('MARKETING_VERSION', build)).toBe(version);
    expect(project.getBuildProperty('CODE_SIGN_ENTITLEMENTS', build)).toBe('App/App.entitlements');
  }

  const names = ['App.xcodeproj/project.pbxproj', 'App/Info.plist', 'App/AppDelegate.swift'];
  const once = names.map(read);
  expect(once[2].match(/didRegisterForRemoteNotifications/g)).toHaveLength(1);
  // Without the m flag, $ is the end of the file, so the added block has to sit directly before
  // the last closing brace, still inside the class.
  expect(once[2]).toMatch(/\/\/ end of push messages\n}\s*$/);
  completeIosProject(file(''));
  expect(names.map(read)).toEqual(once);
});

it('stops where the generated files are not as expected', () => {
  writeFileSync(file('App/AppDelegate.swift'), 'import UIKit\n');
  expect(() => completeIosProject(file(''))).toThrow('AppDelegate.swift has no');
});
