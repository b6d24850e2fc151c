/** One sheet of a workbook, as far as it is shown. */
export interface WorkbookSheet {
  name: string;
  /** All of one length. */
  rows: string[][];
  isCut: boolean;
}

export const MAX_ROWS = 300;
export const MAX_COLUMNS = 60;
