import eslint from '@eslint/js';
import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import { dirname, relative, resolve, sep } from 'node:path';
import typescript from 'typescript-eslint';

const RANKS = { core: 1, library: 2, shell: 4 };
const AREA_RANK = 3;

/** Imports point one way, core <- library <- areas <- shell, and an area's screens are its own. */
const direction = {
  create(context) {
    const place = (file) => relative(resolve(context.cwd, 'src/app'), file).split(sep);
    const rank = (room) => RANKS[room] ?? AREA_RANK;
    const from = place(context.filename);

    function check({ source }) {
      if (from[0] === '..' || from.length < 2 || !String(source?.value).startsWith('.')) return;
      const to = place(resolve(dirname(context.filename), source.value));
      if (to[0] === from[0] || to[0] === '..') return;
      if (to.length < 2 || rank(to[0]) > rank(from[0]) || to[1] === 'screens') {
        context.report({ node: source, message: `${from[0]} must not import ${to.join('/')}` });
      }
    }

    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    };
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
    plugins: { korvid: { rules: { direction } } },
    rules: {
      'korvid/direction': 'error',
      // Outputs such as `close` and `onSave` are part of the widgets' published interface.
      '@angular-eslint/no-output-native': 'off',
      '@angular-eslint/no-output-on-prefix': 'off',
    },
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
