/*
 * Sets the lint rules for the app, the protocol files, the end-to-end tests and the Angular
 * templates. The lists at the top pair a syntax selector or a global name with the message to
 * show, and the blocks at the end spread them into ESLint's `no-restricted-*` rules. Each block
 * picks its files by `files` and `ignores`, so one file can fall under several. Where two of them
 * set the same rule, the later block's options replace the earlier ones and are not added to them.
 */
import angular from 'angular-eslint';
import { defineConfig, globalIgnores } from 'eslint/config';
import ts from 'typescript-eslint';

/** What only `platform` may touch: a native shell takes its place there. */
const ofThePlatform = [
  ...['localStorage', 'sessionStorage', 'indexedDB', 'navigator'].map((name) => ({
    name,
    message: 'Use the class in src/app/platform that stands for it.',
  })),
];

/**
 * Matches the call `Date.now()`. The selectors below use it only as something nested inside `new
 * Date(...)` or `dayjs(...)`, so `new Date(Date.now() + 1000)` is reported while a plain
 * `Date.now() - start` passes.
 */
const NOW = "CallExpression[callee.object.name='Date'][callee.property.name='now']";

/** Ways to read the device's clock as if races went by it. How long something took is no matter of zones. */
const ofTheClock = [
  "NewExpression[callee.name='Date'][arguments.length=0]",
  "CallExpression[callee.name='dayjs'][arguments.length=0]",
  `NewExpression[callee.name='Date'] ${NOW}`,
  `CallExpression[callee.name='dayjs'] ${NOW}`,
].map((selector) => ({
  selector,
  message: 'Races go by Hong Kong time: use raceNow(), or instantNow() for what is no matter of races.',
}));

/** Where a `FinishPlace` is taken for a place, though it may hold the reason why there is none. */
const CODE = '/FinishPlace\\W*( (<>|[<>]=?|BETWEEN) |= 1\\d)/';
const askPlacing = 'Ask protocol/placing.ts how the race ended for a runner.';
/**
 * Templates are parsed into Angular's own tree, where a comparison is a `Binary` node and not a
 * `BinaryExpression`, so they need this selector of their own. It reports `runner.FinishPlace <=
 * 3` and lets `===` pass.
 */
const placingInTemplate = {
  selector: "Binary[operation=/^[<>]=?$/] > PropertyRead[name='FinishPlace']",
  message: askPlacing,
};
/**
 * For either side of a comparison there are two selectors, one for a bare variable and one for a
 * property, so `4 > runner.FinishPlace` is caught as well as `FinishPlace < 4`. The last two look
 * for SQL inside template strings and plain ones: `FinishPlace <= 3` and `FinishPlace = 10` are
 * reported, `FinishPlace = 1` is not.
 */
const ofPlacings = [
  ...['left', 'right'].flatMap((side) => [
    `BinaryExpression[operator=/^[<>]=?$/][${side}.name='FinishPlace']`,
    `BinaryExpression[operator=/^[<>]=?$/][${side}.property.name='FinishPlace']`,
  ]),
  `TemplateElement[value.raw=${CODE}]`,
  `Literal[value=${CODE}]`,
].map((selector) => ({ selector, message: askPlacing }));

/**
 * The order of the blocks matters: the one for `src` sets `no-restricted-syntax` again and must
 * repeat `ofPlacings`, or its files would lose those checks. `processInlineTemplates` hands each
 * template written inside a component on as an HTML file beneath its .ts file, so the last block
 * checks those too, and its `ignores` can name the ones that come from specs.
 */
export default defineConfig(
  globalIgnores(['dist/', '.angular/', '.data/', 'node_modules/']),
  {
    files: ['**/*.ts'],
    extends: [ts.configs.recommended, ts.configs.stylistic],
    rules: {
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', caughtErrors: 'none' }],
      '@typescript-eslint/no-empty-function': 'off',
      '@typescript-eslint/no-extraneous-class': 'off',
      '@typescript-eslint/consistent-type-imports': ['error', { fixStyle: 'inline-type-imports' }],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      // Dependency injection needs the class at run time, which a type-only import would drop.
      '@typescript-eslint/consistent-type-imports': 'off',
      '@angular-eslint/component-class-suffix': 'off',
      // Shared widgets go by their own short names, "main-header" or "bramwix-tab", so no prefix is asked for.
      '@angular-eslint/component-selector': ['error', { type: 'element', prefix: '', style: 'kebab-case' }],
      '@angular-eslint/directive-selector': [
        'error',
        { type: 'attribute', prefix: 'app', style: 'camelCase' },
      ],
    },
  },
  {
    files: ['src/app/**/*.ts'],
    ignores: ['src/app/platform/**', '**/*.spec.ts'],
    rules: {
      'no-restricted-globals': ['error', ...ofThePlatform],
      'no-restricted-properties': [
        'error',
        { object: 'window', property: 'open', message: 'Use the opener in src/app/platform.' },
        ...ofThePlatform.map(({ name, message }) => ({ object: 'window', property: name, message })),
      ],
    },
  },
  {
    files: ['**/*.ts'],
    ignores: ['**/*.spec.ts', 'e2e/**'],
    rules: { 'no-restricted-syntax': ['error', ...ofPlacings] },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['src/app/util/helpers/clock.ts'],
    rules: { 'no-restricted-syntax': ['error', ...ofTheClock, ...ofPlacings] },
  },
  {
    files: ['e2e/**/*.ts'],
    rules: {
      'no-restricted-properties': [
        'error',
        {
          property: 'waitForTimeout',
          message: 'A busy machine needs longer: wait for what shows, or see docs/tests.md.',
        },
      ],
    },
  },
  {
    files: ['src/app/**/*.ts'],
    ignores: ['**/kit-dialogs.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@ionic/angular',
              allowTypeImports: true,
              message: 'It brings the whole kit to the first page: see src/app/platform/kit.ts.',
            },
            ...['ion-popover', 'popover-controller'].map((file) => ({
              name: `@ionic/angular/${file}`,
              message: 'Small popovers stand in <app-anchored-overlay>.',
            })),
          ],
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    // Templates that tests make up show one thing only.
    ignores: ['**/*.spec.ts/*'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    rules: {
      'no-restricted-syntax': ['error', placingInTemplate],
      '@angular-eslint/template/label-has-associated-control': [
        'error',
        { controlComponents: ['toggle-switch'] },
      ],
    },
  },
);
