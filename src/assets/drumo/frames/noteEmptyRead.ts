import { createScopeLogger } from '../logging/createScopeLogger';

const log = createScopeLogger('Drumo.TableDeserialize');

/** For the log of the later build: somebody reads where a table has nothing. */
export function noteEmptyTable(): void {
  log.info('result set first skipped because record count is empty', { recordCount: 0 });
}

export function noteMissingColumn(columnIndex: number, fieldCount: number, currentPosition: number): void {
  log.info('thumbnail read skipped because column index is invalid', {
    columnIndex,
    fieldCount,
    currentPosition,
  });
}
