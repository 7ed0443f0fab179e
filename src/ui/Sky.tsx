/** The background of a page: a dark sky with two glows. */
export const Sky = () => <div className="sky" aria-hidden />
