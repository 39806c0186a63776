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
      // TypeScript and dependency-cruiser check what these slow rules check.
      'import/no-unresolved': 'off',
      'import/namespace': 'off',
      'import/no-duplicates': 'off',
    },
  },
]
