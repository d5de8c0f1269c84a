import { readdirSync } from 'node:fs'
import stylistic from '@stylistic/eslint-plugin'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

const features = readdirSync(new URL('src/pages', import.meta.url))

/** The files of these rooms import nothing from those folders. */
const keepOut = (rooms, folders) => ({
  files: rooms.map(room => `src/${room}/**/*.{ts,vue}`),
  rules: {
    'no-restricted-imports': ['error', {
      patterns: [{ regex: `^(@/|(\\.\\./)+)(${folders.join('|')})/`, message: 'See "Rooms" in ARCHITECTURE.md.' }],
    }],
  },
})

/**
 * What TypeScript's `lib` knows, but Chrome 90 or iOS 15.4 doesn't: the build rewrites syntax, and adds no built-ins.
 * The language's part is complete up to ES2023. Of the browser's, these are the likely ones.
 */
const tooNew = {
  methods: [
    'at', 'findLast', 'findLastIndex', 'toReversed', 'toSorted', 'toSpliced', 'with',
    'bytes', 'checkVisibility', 'requestSubmit', 'roundRect', 'showModal', 'showPicker', 'showPopover', 'startViewTransition',
    'throwIfAborted',
  ],
  members: [
    'Object.hasOwn', 'Intl.Segmenter', 'Intl.supportedValuesOf',
    'AbortSignal.abort', 'AbortSignal.any', 'AbortSignal.timeout', 'Response.json', 'URL.canParse', 'URL.parse',
    'crypto.randomUUID', 'navigator.userActivation', 'navigator.wakeLock', 'signal.reason',
  ],
  globals: [
    'CompressionStream', 'DecompressionStream', 'OffscreenCanvas', 'reportError', 'requestIdleCallback', 'scheduler',
    'structuredClone',
  ],
}
const beyondOldPhones = [
  ...tooNew.methods.map(name => `CallExpression > MemberExpression.callee[property.name=${name}]`),
  ...tooNew.members.map(name => name.split('.')).map(([owner, name]) =>
    `MemberExpression[property.name=${name}]:matches([object.name=${owner}], [object.property.name=${owner}])`),
  ...tooNew.globals.map(name => `Identifier[name=${name}]`),
  // the build leaves these regular expressions to fail when they run: a look behind, the flags d and v
  'Literal[regex.pattern=/\\(\\?<[=!]/]', 'Literal[regex.flags=/[dv]/]',
].map(selector => ({ selector, message: 'Chrome 90 or iOS 15.4 lacks this.' }))

/** How the code is laid out. `npm run lint -- --fix` puts most of it right. */
const layout = [
  stylistic.configs.customize({ semi: false, braceStyle: '1tbs' }),
  {
    rules: {
      '@stylistic/arrow-parens': ['error', 'as-needed'],
      '@stylistic/indent': ['error', 2, {
        SwitchCase: 1, ignoreComments: true, ignoredNodes: ['ConditionalExpression', 'ConditionalExpression *'],
      }],
      '@stylistic/member-delimiter-style': ['error', { multiline: { delimiter: 'none' }, singleline: { delimiter: 'semi' } }],
      '@stylistic/operator-linebreak': ['error', 'before', { overrides: { '=': 'after' } }],
      '@stylistic/quote-props': ['error', 'as-needed'],
      '@stylistic/quotes': ['error', 'single', { avoidEscape: true, allowTemplateLiterals: 'always' }],
      // where lines break is for the author to say
      '@stylistic/indent-binary-ops': 'off',
      '@stylistic/lines-between-class-members': 'off',
      '@stylistic/list-style': 'off',
      '@stylistic/max-statements-per-line': 'off',
      '@stylistic/multiline-ternary': 'off',
      // ESLint 11 drops these two; their successor, `list-style`, also says where lines break
      'array-bracket-spacing': 'error',
      'object-curly-spacing': ['error', 'always'],
    },
  },
  {
    files: ['**/*.vue'],
    rules: {
      'vue/comma-spacing': 'error',
      'vue/html-closing-bracket-newline': 'error',
      'vue/html-closing-bracket-spacing': 'error',
      'vue/html-indent': 'error',
      'vue/html-quotes': 'error',
      'vue/html-self-closing': 'error',
      'vue/key-spacing': 'error',
      'vue/keyword-spacing': 'error',
      'vue/mustache-interpolation-spacing': 'error',
      'vue/no-multi-spaces': 'error',
      'vue/no-spaces-around-equal-signs-in-attribute': 'error',
      'vue/space-infix-ops': 'error',
    },
  },
]

export default ts.config(
  { ignores: ['dist', 'node_modules', 'test-results', 'playwright-report'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/essential'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: ts.parser } } },
  {
    rules: {
      'vue/multi-word-component-names': 'off',
      'no-undef': 'off', // TypeScript knows better
      '@typescript-eslint/only-throw-error': 'off',
      'max-len': ['error', { code: 130, ignoreStrings: true, ignoreTemplateLiterals: true, ignoreRegExpLiterals: true }],
    },
  },
  ...layout,
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-syntax': ['error', ...beyondOldPhones],
      'vue/no-restricted-syntax': ['error', ...beyondOldPhones], // in templates
    },
  },
  keepOut(['api', 'cms', 'ceshi', 'units'], ['components', 'composables', 'domain', 'pages']),
  keepOut(['platform', 'store', 'components', 'composables'], ['domain', 'pages']),
  keepOut(['domain'], ['pages']),
  keepOut(['pages'], ['pages', ...features]),
)
