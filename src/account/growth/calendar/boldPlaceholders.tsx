import { Fragment, type ReactNode } from 'react';

/** An invisible sign that no text holds by itself. */
const MARK = '\u2063';

/** A text whose values stand out. `write` fills them in. */
export const boldPlaceholders = (
  write: (values: Record<string, string>) => string,
  values: Record<string, number>,
): ReactNode =>
  write(Object.fromEntries(Object.keys(values).map((name) => [name, MARK + name + MARK])))
    .split(MARK)
    .map((piece, position) => (
      <Fragment key={position}>{position % 2 ? <strong>{values[piece]}</strong> : piece}</Fragment>
    ));
