import antfu from '@antfu/eslint-config'

// Each folder may only import from those before it, and only pages import pages. Files in `src` itself are free.
const ground = ['styles', 'shell', 'api', 'common', 'components']
const features = [
  ...['place', 'store', 'address', 'member', 'service', 'privacy', 'poster', 'coupon', 'giftCard', 'pack', 'payment', 'cart', 'menu'],
  ...['reward', 'community', 'order', 'group', 'lottery', 'task', 'mall', 'subscription', 'purchase', 'decoration'],
]
const pages = '{pages,package*}'
const folders = [...ground, ...features.map(feature => `features/${feature}`), pages]
// the phone may be in another time zone than the stores
const chainOnly = { name: 'dayjs', allowTypeImports: true, message: 'Times are the chain\'s: chainTime(…) of src/common/date.ts' }
// mistakes that TypeScript allows: a misspelt field in `Object.assign`, writing to a `derived` field, and what old web views can't read
const refused = [
  { selector: 'CallExpression[callee.object.name="Object"][callee.property.name="assign"][arguments.0.type="ThisExpression"] > ObjectExpression > Property', message: 'this.name = value, so that a misspelt name is found' },
  { selector: 'PropertyDefinition[readonly!=true] > CallExpression[callee.name="derived"]', message: 'What is derived can\'t be written: readonly' },
  { selector: 'Literal[regex.pattern=/[(][?]<[=!]/]', message: 'The oldest web views can\'t look behind in a regular expression' },
]
// what TypeScript knows, but the oldest web views (`build.target` in vite.config.ts) don't
const newProperties = [
  ...['roundRect', 'checkVisibility', 'canParse', 'showPopover', 'hidePopover', 'togglePopover', 'startViewTransition', 'requestSubmit', 'showPicker'],
  ...['requestClose', 'replaceSync', 'adoptedStyleSheets', 'caretPositionFromPoint', 'transferControlToOffscreen', 'userActivation', 'getDirectory'],
]
const newGlobals = ['OffscreenCanvas', 'CompressionStream', 'DecompressionStream', 'URLPattern', 'scheduler', 'navigation', 'cookieStore', 'CloseWatcher']
/** what a folder may not import */
const later = folder => [
  ...folders.slice(folders.indexOf(folder) + 1, -1).flatMap(one => [`@/${one}/**`, `@/${one}`]),
  ...['@/pages/**', '@/package*/**', '@/screens', '@/simulated/**'],
]

export default antfu({
  vue: true,
  typescript: true,
  ignores: ['dist', 'public', 'docs'],
  rules: {
    'antfu/if-newline': 'off',
    'antfu/no-top-level-await': 'off',
    'antfu/top-level-function': 'off',
    'no-console': 'off',
    'node/prefer-global/process': 'off',
    'style/max-statements-per-line': 'off',
    'style/brace-style': ['error', '1tbs', { allowSingleLine: true }],
    'style/arrow-parens': ['error', 'as-needed'],
    // optional handlers are declared as methods, so that classes can implement them as methods
    'ts/method-signature-style': 'off',
    'ts/no-use-before-define': 'off',
    // pages override handlers with empty methods
    'ts/no-empty-function': 'off',
    'vue/max-attributes-per-line': 'off',
    // parts of a page get the page object and change it
    'vue/no-mutating-props': ['error', { shallowOnly: true }],
    'vue/singleline-html-element-content-newline': 'off',
    // the names of these components are fixed by the pages of the chain
    'vue/component-name-in-template-casing': 'off',
    'vue/custom-event-name-casing': 'off',
    'unicorn/prefer-number-properties': 'off',
  },
}).append(
  ...folders.map(folder => ({
    files: [`src/${folder}/**`],
    // a page of the distributors' site extends the web view's page
    ignores: ['**/*.test.ts', 'src/packageDist/pages/h5/**'],
    rules: {
      'no-restricted-imports': ['error', {
        paths: [chainOnly],
        patterns: [{ group: later(folder), message: folder === pages ? 'What several pages share lies in src/features' : `${folder} stands below it` }],
      }],
    },
  })),
  { files: ['sandbox/**'], rules: { 'no-restricted-imports': ['error', { paths: [chainOnly] }] } },
  {
    files: ['src/features/**'],
    ignores: features.map(feature => `src/features/${feature}/**`),
    rules: { 'no-restricted-imports': ['error', { patterns: [{ group: ['@/**'], message: 'Say in eslint.config.js where this folder stands' }] }] },
  },
  {
    files: ['{src,sandbox,tests}/**/*.ts'],
    rules: { 'style/max-len': ['error', { code: 160, ignoreStrings: true, ignoreTemplateLiterals: true, ignoreRegExpLiterals: true }] },
  },
  { files: ['src/**/*.ts', 'sandbox/**/*.ts'], rules: { 'no-restricted-syntax': ['error', ...refused] } },
  {
    files: ['{src,hybrid}/**'],
    rules: {
      'no-restricted-properties': ['error', ...newProperties.map(property => ({ property })), { object: 'AbortSignal', property: 'timeout' }, { object: 'AbortSignal', property: 'any' }, { object: 'URL', property: 'parse' }],
      'no-restricted-globals': ['error', 'global', 'self', ...newGlobals],
    },
  },
  {
    // the page's own methods do nothing once it has closed
    files: ['src/{features,pages,package*}/**/*.ts'],
    rules: { 'no-restricted-syntax': ['error', ...refused, {
      selector: 'ClassDeclaration[superClass.name!="Model"] MemberExpression[object.name="shell"][property.name=/^(open|relaunch|switchTab|back|toast|modal)$/]',
      message: 'A page does this through its own method: this.open(…), this.toast(…)',
    }] },
  },
)
