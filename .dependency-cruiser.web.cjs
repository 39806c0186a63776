const phone = require('./.dependency-cruiser.cjs')

/** The same rules over the files that a browser gets. */
module.exports = {
  ...phone,
  options: {
    ...phone.options,
    enhancedResolveOptions: {
      extensions: ['.web.ts', '.web.tsx', ...phone.options.enhancedResolveOptions.extensions],
    },
  },
}
