/** Titles come with the marks of the search that found them. */
export const stripHtmlTags = (text: string | undefined = ''): string => text.replace(/<[^>]*>/g, '');
