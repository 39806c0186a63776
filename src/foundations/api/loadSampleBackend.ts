/** The only way to the sample data, so that a live build never downloads it. */
export const loadSampleBackend = () => import('@/sample-backend/createMockBackend')
