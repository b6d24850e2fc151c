/*
 * Selects the people to list from raw records and formats the figures beside them. A record stays
 * if its position code, or the first one where there are several, is among the two known codes and
 * its name is not empty. The rest are sorted by type, then by their order within it.
 */
import { type Fields, textOf } from '~/app/base/records/read';
import { amountText } from '~/app/base/text/amountText';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';

interface ManagementPerson {
  name: string;
  duty: string;
  introduction: string;
  type: number;
  showOrder: number;
}

/** The board, and the managers. */
const POSITIONS: readonly unknown[] = ['0101', '0201'];

/**
 * Only real numbers count, so the text "3" falls back too. Without a showOrder a person goes to
 * the end of their type.
 */
const numberOr = (value: unknown, otherwise: number) => (typeof value === 'number' ? value : otherwise);

/** Who belongs to the list, the board first. */
export const managementPeople = (records: readonly Fields[]): ManagementPerson[] =>
  records
    .filter(({ positionCode }) =>
      POSITIONS.includes(Array.isArray(positionCode) ? positionCode[0] : positionCode),
    )
    .map(({ _name, _duty, _introduction, type, showOrder }) => ({
      name: textOf(_name),
      duty: textOf(_duty),
      introduction: textOf(_introduction),
      type: numberOr(type, 0),
      showOrder: numberOr(showOrder, Number.MAX_SAFE_INTEGER),
    }))
    .filter(({ name }) => name)
    .sort((a, b) => a.type - b.type || a.showOrder - b.showOrder);

/** Nobody holds or earns nothing: a zero means that nobody has told. */
export function formatManagementFigure(value: unknown): string {
  // Numbers sent as text also read as NO_VALUE, as nothing is parsed here.
  if (typeof value !== 'number' || !Number.isFinite(value) || value <= 0) return NO_VALUE;
  // Two decimals from 1e8 upwards, none below.
  return amountText(value, { language: 'zh-CN', digits: value >= 1e8 ? 2 : 0, isGrouped: true });
}
