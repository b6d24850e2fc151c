const END = '</details>';

/** Leaves out what unfolds. Of a block that is still being written, one word stays in place of all that follows. */
export function stripDetailsBlocks(pieces: string[]): string[] {
  const kept: string[] = [];
  for (let at = 0; at < pieces.length; at++) {
    if (!pieces[at].includes('<details')) {
      kept.push(pieces[at]);
      continue;
    }
    while (at < pieces.length && !pieces[at].includes(END)) at++;
    if (at === pieces.length) return [...kept, '思考中\n'];
    const rest = pieces[at].slice(pieces[at].indexOf(END) + END.length);
    if (rest) kept.push(`\n${rest}`);
  }
  return kept;
}
