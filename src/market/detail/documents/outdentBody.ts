/** An indented paragraph would become code where a body is read as markdown. */
export const outdentBody = (html: string): string =>
  html
    .split(/(<pre[\s\S]*?<\/pre>)/i)
    .map((part, index) => (index % 2 ? part : part.replace(/^[ \t\u3000]+/gm, '')))
    .join('');
