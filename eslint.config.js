import eslint from '@eslint/js';
import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import typescript from 'typescript-eslint';
import { APPLICATION_AREAS, BACKEND_AREAS } from './scripts/area-order.mjs';
import { importOrder } from './scripts/import-order.mjs';

const korvid = {
  rules: {
    'application-order': importOrder('src/app', APPLICATION_AREAS),
    'backend-order': importOrder('backend', BACKEND_AREAS),
  },
};

export default defineConfig(
  { ignores: ['dist', '.angular', '.generated', 'test-results'] },
  {
    files: ['**/*.ts'],
    extends: [eslint.configs.recommended, typescript.configs.recommended, typescript.configs.stylistic],
    rules: {
      eqeqeq: ['error', 'smart'],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      // Allow outputs such as `close` and `onSave`: they are part of the widgets' published interface.
      '@angular-eslint/no-output-native': 'off',
      '@angular-eslint/no-output-on-prefix': 'off',
    },
  },
  { files: ['src/app/**/*.ts'], plugins: { korvid }, rules: { 'korvid/application-order': 'error' } },
  {
    files: ['backend/**/*.ts'],
    // A test of the back end starts all of it, so it may import from every area.
    ignores: ['**/*.spec.ts', '**/testing.ts'],
    plugins: { korvid },
    rules: { 'korvid/backend-order': 'error' },
  },
  {
    files: ['src/app/**/*.ts'],
    ignores: ['src/app/core/session/**', '**/*.spec.ts', '**/testing.ts'],
    rules: {
      'no-restricted-globals': [
        'error',
        ...['localStorage', 'sessionStorage'].map((name) => ({ name, message: 'Go through the session store.' })),
      ],
    },
  },
  {
    files: ['src/app/**/*.html', 'src/**/*.ts/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
);
