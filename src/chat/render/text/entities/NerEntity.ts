import { parseNerTarget } from '~/app/base/links/nerLink';

/** A security that was recognised in a text. */
export interface NerEntity {
  /** Its name as it stands in the text. */
  entity: string;
  /** Positions of the first and the last character of the name, in UTF-16 units of its line. */
  startIndex: number;
  endIndex: number;
  id: string;
  type: string;
}

/** The names of each line that isn't blank, in order. */
export type NerList = NerEntity[][];

/** The names that stand in the line where they are said to. */
export const entitiesOf = (line: string, entities: NerEntity[] = []): NerEntity[] =>
  entities.filter((candidate) => {
    const { entity, startIndex, endIndex } = candidate;
    return (
      parseNerTarget(candidate) !== null &&
      Number.isInteger(startIndex) &&
      Number.isInteger(endIndex) &&
      startIndex >= 0 &&
      startIndex <= endIndex &&
      !!entity &&
      line.slice(startIndex, endIndex + 1) === entity
    );
  });
