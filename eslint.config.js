import eslint from '@eslint/js';
import angular from 'angular-eslint';
import { defineConfig, globalIgnores } from 'eslint/config';
import typescript from 'typescript-eslint';
import { layersRule } from './scripts/layers.mjs';

const barrelFile = {
  selector:
    'ExportAllDeclaration, Program:not(:has(> :not(ExportNamedDeclaration[source]))) > ExportNamedDeclaration',
  message: 'No barrel files: import from the file that defines it.',
};
const allOfIonic = {
  name: '@ionic/angular',
  allowTypeImports: true,
  message:
    'Import a control from its own path, such as @ionic/angular/ion-button: only then it loads with the screens that use it.',
};
const singledOutTest = {
  selector: 'MemberExpression[object.name=/^(describe|it|test)$/][property.name="only"]',
  message: 'All other tests would be left out.',
};

export default defineConfig(
  globalIgnores(['dist', '.angular', 'android', 'ios', 'test-results']),
  {
    files: ['**/*.{ts,js,mjs}'],
    extends: [eslint.configs.recommended, typescript.configs.recommended],
    linterOptions: { reportUnusedDisableDirectives: 'error' },
    rules: {
      // Setting an element's text to itself drops its markup.
      'no-self-assign': ['error', { props: false }],
      // The compiler finds unused and undefined names.
      'no-undef': 'off',
      '@typescript-eslint/no-unused-vars': 'off',
      'no-restricted-syntax': ['error', barrelFile, singledOutTest],
    },
  },
  {
    files: ['**/*.ts'],
    languageOptions: {
      parserOptions: {
        project: ['tsconfig.spec.json', 'tsconfig.worker.json', 'tsconfig.node.json'],
        tsconfigRootDir: import.meta.dirname,
      },
    },
    // A promise that nobody waits for hides its failure, and a check in a test that never runs.
    rules: { '@typescript-eslint/no-floating-promises': 'error' },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { project: { rules: { layers: layersRule } } },
    rules: {
      'project/layers': 'error',
      '@typescript-eslint/no-restricted-imports': ['error', { paths: [allOfIonic] }],
    },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['**/*.spec.ts'],
    rules: { '@angular-eslint/prefer-on-push-component-change-detection': 'error' },
  },
  {
    files: ['**/*.html'],
    ignores: ['**/index.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
);
