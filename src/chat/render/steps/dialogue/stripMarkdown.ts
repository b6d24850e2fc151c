/** A text without the marks of markdown, for places that show plain text. */
export const stripMarkdown = (text = ''): string =>
  text
    .replace(/^#{1,6}\s+/gm, '')
    .replace(/\*\*([^]+?)\*\*/g, '$1')
    .replace(/__([^]+?)__/g, '$1')
    .replace(/\*([^]+?)\*/g, '$1')
    .replace(/_([^]+?)_/g, '$1')
    .replace(/`([^]+?)`/g, '$1')
    .replace(/!\[[^\]]*\]\([^)]*\)/g, '')
    .replace(/\[([^\]]*)\]\([^)]*\)/g, '$1')
    .replace(/^>\s*/gm, '')
    .replace(/^(-{3,}|\*{3,})$/gm, '')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
