/** Stands in for the meditation space's library of online bookmarks, which has no content yet: nothing is stored. */
export const seedBookmarkLibrary = () => {}
