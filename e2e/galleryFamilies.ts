/** The pages of the component gallery, each looked at and checked in both schemes and widths. */
export const FAMILIES = [
  'text',
  'icons',
  'controls',
  'forms',
  'screen',
  'lists',
  'states',
  'overlays',
  'features',
]
