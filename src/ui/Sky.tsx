/** The night behind every page: two glows. */
export const Sky = () => <div className="sky" aria-hidden />
