/** Whether the person has asked their device for no motion. */
export const isCalm = () => matchMedia('(prefers-reduced-motion: reduce)').matches
