import antfu from '@antfu/eslint-config'

// Each layer knows only those before it; the files that lie in src itself belong to none.
const layers = ['styles', 'shell', 'api', 'common', 'components', 'mixins', 'pages']
const later = layer => layers.slice(layers.indexOf(layer) + 1).flatMap(one => one === 'pages' ? ['@/pages/**', '@/package*/**', '@/screens'] : [`@/${one}/**`, `@/${one}`])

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
  ...layers.slice(0, -1).map(layer => ({
    files: [`src/${layer}/**`],
    ignores: ['**/*.test.ts'],
    rules: { 'no-restricted-imports': ['error', { patterns: [{ group: later(layer), message: `${layer} stands below it` }] }] },
  })),
  {
    // a page that has closed says and opens nothing more: its own methods see to that
    files: ['src/{pages,package*}/**/*.ts'],
    rules: { 'no-restricted-syntax': ['error', {
      selector: 'ClassDeclaration[superClass.name!="Model"] MemberExpression[object.name="shell"][property.name=/^(open|relaunch|switchTab|back|toast|modal)$/]',
      message: 'A page does this through its own method: this.open(…), this.toast(…)',
    }] },
  },
)
