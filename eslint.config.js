import antfu from '@antfu/eslint-config'

// Each folder knows only those before it, and nobody knows the pages; the files that lie in src itself belong to none.
const ground = ['styles', 'shell', 'api', 'common', 'components']
const features = ['place', 'store', 'address', 'member', 'service', 'privacy', 'poster', 'coupon', 'giftCard', 'pack', 'payment', 'cart', 'menu', 'reward', 'community', 'order', 'group', 'lottery', 'task', 'mall', 'subscription', 'purchase', 'decoration']
const pages = '{pages,package*}'
const folders = [...ground, ...features.map(feature => `features/${feature}`), pages]
// the phone may be in another zone than the stores
const chainOnly = { name: 'dayjs', allowTypeImports: true, message: 'Times are the chain\'s: chainTime(…) of src/common/date.ts' }
// what TypeScript lets pass: a misspelt field, and a derived one that is written
const fields = [
  { selector: 'CallExpression[callee.object.name="Object"][callee.property.name="assign"][arguments.0.type="ThisExpression"] > ObjectExpression > Property', message: 'this.name = value, so that a misspelt name is found' },
  { selector: 'PropertyDefinition[readonly!=true] > CallExpression[callee.name="derived"]', message: 'What is derived can\'t be written: readonly' },
]
const later = folder => [...folders.slice(folders.indexOf(folder) + 1, -1).flatMap(one => [`@/${one}/**`, `@/${one}`]), '@/pages/**', '@/package*/**', '@/screens']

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
    // optional handlers are methods that a class may define
    'ts/method-signature-style': 'off',
    'ts/no-use-before-define': 'off',
    // an empty method is how a page says that it has nothing to do there
    'ts/no-empty-function': 'off',
    'vue/max-attributes-per-line': 'off',
    // parts of a page are handed the page's own object and work on it
    'vue/no-mutating-props': ['error', { shallowOnly: true }],
    'vue/singleline-html-element-content-newline': 'off',
    // names of components are fixed by the pages that place them
    'vue/component-name-in-template-casing': 'off',
    'vue/custom-event-name-casing': 'off',
    'unicorn/prefer-number-properties': 'off',
  },
}).append(
  ...folders.map(folder => ({
    files: [`src/${folder}/**`],
    // one page of the referral site is made from the web view's
    ignores: ['**/*.test.ts', 'src/packageDist/pages/h5/**'],
    rules: { 'no-restricted-imports': ['error', { paths: [chainOnly], patterns: [{ group: later(folder), message: folder === pages ? 'What several pages share lies in src/features' : `${folder} stands below it` }] }] },
  })),
  { files: ['sandbox/**'], rules: { 'no-restricted-imports': ['error', { paths: [chainOnly] }] } },
  {
    files: ['src/features/**'],
    ignores: features.map(feature => `src/features/${feature}/**`),
    rules: { 'no-restricted-imports': ['error', { patterns: [{ group: ['@/**'], message: 'Say in eslint.config.js where this folder stands' }] }] },
  },
  { files: ['src/**/*.ts', 'sandbox/**/*.ts'], rules: { 'no-restricted-syntax': ['error', ...fields] } },
  {
    // the types know them, the oldest web views (`build.target` in vite.config.ts) don't
    files: ['{src,hybrid}/**'],
    rules: { 'no-restricted-properties': ['error', ...['roundRect', 'checkVisibility', 'canParse', 'showPopover', 'startViewTransition'].map(property => ({ property })), { object: 'AbortSignal', property: 'timeout' }, { object: 'AbortSignal', property: 'any' }] },
  },
  {
    // a page that has closed says and opens nothing more: its own methods see to that
    files: ['src/{features,pages,package*}/**/*.ts'],
    rules: { 'no-restricted-syntax': ['error', ...fields, {
      selector: 'ClassDeclaration[superClass.name!="Model"] MemberExpression[object.name="shell"][property.name=/^(open|relaunch|switchTab|back|toast|modal)$/]',
      message: 'A page does this through its own method: this.open(…), this.toast(…)',
    }] },
  },
)
