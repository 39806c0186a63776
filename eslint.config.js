const expo = require('eslint-config-expo/flat')

module.exports = [
  ...expo,
  {
    ignores: [
      'node_modules/',
      'build/',
      'dist/',
      '.expo/',
      'ios/',
      'android/',
      'test-results/',
      '**/*.json',
    ],
  },
  {
    rules: {
      // TypeScript checks what these slow rules check.
      'import/no-unresolved': 'off',
      'import/namespace': 'off',
      'import/no-duplicates': 'error',
    },
  },
]
