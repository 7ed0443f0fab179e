/** Removes the Markdown of headings, bold text and code, for places that show plain text. */
export const withoutMarkdown = (text: string) => text.replace(/^\s*#+\s|\*\*|`/gm, '')
