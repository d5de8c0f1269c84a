import { readdirSync } from 'node:fs'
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
      semi: 'off',
    },
  },
  keepOut(['api', 'cms', 'ceshi', 'units', 'codes'], ['components', 'composables', 'domain', 'pages']),
  keepOut(['platform', 'store', 'components', 'composables'], ['domain', 'pages']),
  keepOut(['domain'], ['pages']),
  keepOut(['pages'], ['pages', ...features]),
)
