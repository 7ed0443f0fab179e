/** Stands in for the step counter: no steps are counted, and it says so. */
export const usePedometer = () => ({ isAvailable: false })
