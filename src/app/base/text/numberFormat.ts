/** The number that a text begins with, when the text as a whole is a number too; null for blanks, null and true. */
function leadingNumber(value: unknown): number | null {
  const number = Number.isNaN(Number(value)) ? NaN : Number.parseFloat(String(value));
  return Number.isNaN(number) ? null : number;
}

export const numberFormat = {
  /** 1234567.891 gives "1,234,567.89"; what is no number comes back as it came. */
  toThousands<T>(value: T, digits = 2): T | string | number {
    const number = leadingNumber(value);
    if (Number(value) === Infinity) return NaN;
    if (number === null) return value;
    const [whole, fraction] = Math.abs(number).toFixed(digits).split('.');
    const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ',');
    const sign = String(value).trim().startsWith('-') ? '-' : '';
    return sign + (fraction ? `${grouped}.${fraction}` : grouped);
  },

  /** -1234.567 gives "-1234.57"; what is no number comes back as it came. */
  toFixed<T>(value: T, digits = 2): T | string {
    const number = leadingNumber(value);
    if (number === null) return value;
    return (String(value).includes('-') ? '-' : '') + Math.abs(number).toFixed(digits);
  },

  /** An empty cell of a table, and a zero, show two dashes. */
  tableTextFormat: <T>(value: T): T | string => value || '--',

  /** "20240131" gives "2024-01-31". */
  addConnector<T>(value: T): T | string {
    if (!value) return value;
    const text = String(value);
    return `${text.slice(0, 4)}-${text.slice(4, 6)}-${text.slice(6, 8)}`;
  },

  /** JSON text becomes its value, null when it is none; anything else is taken as parsed already. */
  toJsonObject(value: unknown): unknown {
    if (typeof value !== 'string') return value;
    try {
      return JSON.parse(value);
    } catch {
      return null;
    }
  },
};
