/**
 * Imports point down: routes, shell, features, auth, ui, the sample backend, foundations, then contracts and
 * platform.
 */
const FEATURES = '^src/(recording|meetings|people|today|reminders|card|mac|settings|widgets)/'
const TESTS = '[.]test[.]tsx?$|/testing/'

/** Files in `from` never import what lies higher up. */
const below = (name, from, higher) => ({
  name: `${name}-imports-down`,
  severity: 'error',
  from: { path: from, pathNot: TESTS },
  to: { path: higher },
})

module.exports = {
  forbidden: [
    {
      name: 'no-cycles',
      severity: 'error',
      from: {},
      to: { circular: true },
    },
    {
      name: 'nobody-imports-routes',
      severity: 'error',
      from: { pathNot: '^src/routes/' },
      to: { path: '^src/routes/' },
    },
    below('features', FEATURES, '^src/shell/'),
    below('auth', '^src/auth/', `^src/shell/|${FEATURES}`),
    below('ui', '^src/ui/', `^src/(shell|auth)/|${FEATURES}`),
    below('sample-backend', '^src/sample-backend/', `^src/(shell|auth|ui)/|${FEATURES}`),
    below('foundations', '^src/foundations/', `^src/(shell|auth|ui)/|${FEATURES}`),
    below('contracts', '^src/contracts/', '^src/(?!contracts/)'),
    // A small store needs nothing else, so even a port may keep one.
    below(
      'platform',
      '^src/platform/',
      '^src/(?!platform/|contracts/|foundations/createStore[.]ts$)',
    ),
    {
      name: 'sample-backend-is-loaded-on-demand',
      comment: 'A live build must never download the sample backend.',
      severity: 'error',
      from: { path: '^src/(?!sample-backend/)', pathNot: TESTS },
      to: { path: '^src/sample-backend/', dependencyTypesNot: ['dynamic-import', 'type-only'] },
    },
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    exclude: { path: 'node_modules' },
    tsConfig: { fileName: 'tsconfig.json' },
    tsPreCompilationDeps: 'specify',
    enhancedResolveOptions: { extensions: ['.ts', '.tsx', '.js', '.jsx', '.json'] },
  },
}
