/*
 * Sets the lint rules as a list of blocks, each for its own set of files. A file gets the rules of
 * each block whose patterns match, and a later block wins where two set the same rule. For
 * example, a file in src/app/services gets the TypeScript, Angular and import rules, while one in
 * backend/services gets the TypeScript rules, may use console.log and may not read the clock
 * directly.
 */
import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

/**
 * An object with nothing but ignores applies to the whole configuration, whereas ignores next to
 * files exempts those files from that block only. projectService supplies the types that
 * await-thenable and no-floating-promises need. The null option of eqeqeq still permits == null,
 * which covers undefined too.
 */
export default defineConfig(
  { ignores: ['.angular/', 'android/', 'coverage/', 'dist/', 'ios/', 'playwright-report/', 'test-results/'] },
  {
    files: ['**/*.ts'],
    extends: [tseslint.configs.strict, tseslint.configs.stylistic],
    languageOptions: { parserOptions: { projectService: true } },
    rules: {
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'no-console': ['error', { allow: ['warn', 'error'] }],
      '@typescript-eslint/await-thenable': 'error',
      '@typescript-eslint/consistent-type-definitions': 'off',
      '@typescript-eslint/no-floating-promises': [
        'error',
        { allowForKnownSafeCalls: [{ from: 'package', package: 'node:test', name: ['describe', 'it', 'suite', 'test'] }] },
      ],
      '@typescript-eslint/no-extraneous-class': ['error', { allowWithDecorator: true }],
      '@typescript-eslint/no-invalid-void-type': 'off',
      '@typescript-eslint/no-non-null-assertion': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-selector': ['error', { type: 'element', prefix: 'app', style: 'kebab-case' }],
      '@angular-eslint/prefer-standalone': 'off',
    },
  },
  {
    // These files are in the first download, and the index of @ionic/angular would add every Ionic component to it.
    files: ['src/app/*.ts', 'src/app/{services,platform,start}/**/*.ts', 'src/app/pages/login/*.ts', 'src/app/kinds/*.ts'],
    ignores: ['**/*.spec.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        { paths: [{ name: '@ionic/angular', message: 'Import @ionic/angular/ion-….', allowTypeImports: true }] },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
  {
    files: ['backend/**/*.ts', 'tools/**/*.ts'],
    rules: { 'no-console': 'off' },
  },
  {
    files: ['backend/{services,site}/**/*.ts'],
    ignores: ['backend/site/time.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...[
          'NewExpression[callee.name="Date"][arguments.length=0]',
          'MemberExpression[object.name="Date"][property.name="now"]',
        ].map((selector) => ({ selector, message: 'Use backend/site/time.ts, which lets tests set the clock.' })),
      ],
    },
  },
);
