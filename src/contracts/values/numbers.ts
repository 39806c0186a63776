export const isPositiveInteger = (value: number): boolean => Number.isInteger(value) && value > 0
