/** The night behind every page: two glows and two blinking points, outside the text. */
export const Sky = () => (
  <div className="sky" aria-hidden>
    <i />
    <i />
  </div>
)
