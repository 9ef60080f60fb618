import { basename, dirname, join, relative, sep } from 'node:path';
import { root } from './programs.mjs';

/** The app's layers. A file imports from its own and from lower ones; what is in none boots the app. */
const heights = new Map([
  ['src/platform', 0],
  ['src/common', 1],
  ['src/app/core', 2],
  ['src/app/domain', 3],
  ['src/app/components', 4],
  ['src/classic', 5],
]);

/**
 * Says what is wrong with an import, if anything.
 * @param {string} from path of the importing file in the project
 * @param {string} to path of the imported one, without its ending
 * @returns {string | null}
 */
export function importFault(from, to) {
  if (!from.startsWith('src/') || !to.startsWith('src/')) return null;
  if (from.startsWith('src/testing/')) return null;
  const isTest = from.endsWith('.spec.ts');
  if (to.startsWith('src/testing/')) return isTest ? null : 'Only tests import from src/testing.';

  const layer = layerOf(from);
  const target = layerOf(to);
  if (layer && layer !== target && !(heightOf(target) < heightOf(layer))) {
    return `${layer} must not import from ${target ?? dirname(to)}.`;
  }
  if (target === 'src/platform' && layer !== target && !isTest && !isOpenPlatformFile(from, to)) {
    return 'Of src/platform only ports.ts is for others.';
  }

  const feature = featureOf(from);
  const other = featureOf(to);
  if (feature && other && !isWithin(feature, other) && !isWithin(other, feature)) {
    const offer = `${other}/${basename(other)}`;
    if (to !== offer) return `Of another feature only the file that it offers: ${offer}.ts.`;
  }
  return null;
}

/** @param {string} path */
function layerOf(path) {
  return [...heights.keys()].find((folder) => isWithin(path, folder));
}

/** @param {string | undefined} layer */
function heightOf(layer) {
  return (layer && heights.get(layer)) ?? Infinity;
}

/** @type {(from: string, to: string) => boolean} */
function isOpenPlatformFile(from, to) {
  return to === 'src/platform/ports' || (from === 'src/main.ts' && to === 'src/platform/platform');
}

/**
 * The folder `components/<area>/<feature>`, or `components/<area>` for a file directly in it.
 * @param {string} path
 */
function featureOf(path) {
  return /^src\/app\/components\/[^/]+(\/[^/]+(?=\/))?(?=\/)/.exec(path)?.[0];
}

/** @type {(path: string, folder: string) => boolean} */
function isWithin(path, folder) {
  return path === folder || path.startsWith(`${folder}/`);
}

/**
 * Lint rule that reports such imports.
 * @type {import('eslint').Rule.RuleModule}
 */
export const layersRule = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const file = context.physicalFilename;
    /** @param {{ source?: import('estree').Node | null }} node */
    function check({ source }) {
      if (source?.type !== 'Literal' || !String(source.value).startsWith('.')) return;
      const imported = join(dirname(file), String(source.value)).replace(/\.[jt]s$/, '');
      const message = importFault(inProject(file), inProject(imported));
      if (message) context.report({ node: source, message });
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    };
  },
};

/** @param {string} path */
function inProject(path) {
  return relative(root, path).split(sep).join('/');
}
