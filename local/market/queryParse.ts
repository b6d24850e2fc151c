import { QueryError } from './queryError';

/** A statement of the market-data language, taken apart. Every form shares this one shape. */
export interface Statement {
  keyword: 'QVSELECT' | 'MDSELECT' | 'SELECT';
  /** Row numbers from 1, or from the end: -1 is the last row. */
  rows?: [from: number, to: number];
  /** How many trading days, the last one included. */
  days?: number;
  columns: { name: string; alias: string }[];
  /** Codes as written, or a statement that finds them. */
  codes?: string[] | Statement;
  sector?: string;
  code?: string;
  /** The table after FROM, in lower case. */
  table?: string;
  /** The one code whose records a table gives. */
  fixed?: string;
  /** The JSON text handed to a coordinator. */
  payload?: string;
  collect?: string;
  where: { column: string; operator: string; value: string }[];
  order?: { column: string; descending: boolean };
  klines: string[];
  /** Names in upper case; an option without a value is ''. */
  options: Record<string, string>;
  /** Milliseconds between pushes. */
  interval: number;
}

interface Token {
  kind: 'word' | 'text' | 'sign' | 'end';
  value: string;
}

const TOKEN = /\s*(?:('(?:[^']|'')*'|"(?:[^"]|"")*")|([\w.*/-]+)|(>=|<=|<>|[(),=<>;]))/y;

export function parseStatement(text: string): Statement {
  const parser = new Parser(tokens(text));
  const statement = parser.statement();
  parser.expect('end');
  return statement;
}

function tokens(text: string): Token[] {
  const found: Token[] = [];
  TOKEN.lastIndex = 0;
  const end = text.trimEnd().length;
  while (TOKEN.lastIndex < end) {
    const start = TOKEN.lastIndex;
    const [, quoted, word, sign] = TOKEN.exec(text) ?? [];
    if (quoted) {
      const quote = quoted[0];
      found.push({
        kind: 'text',
        value: quoted
          .slice(1, -1)
          .split(quote + quote)
          .join(quote),
      });
    } else if (word) found.push({ kind: 'word', value: word });
    else if (sign) found.push({ kind: 'sign', value: sign });
    else throw new QueryError(`can't read ${text.slice(start, start + 20)}`);
  }
  return found;
}

class Parser {
  private at = 0;
  constructor(private readonly tokens: Token[]) {}

  statement(): Statement {
    const keyword = this.next().value.toUpperCase();
    if (keyword !== 'QVSELECT' && keyword !== 'MDSELECT' && keyword !== 'SELECT') {
      throw new QueryError(`unknown statement ${keyword}`);
    }
    const statement: Statement = { keyword, columns: [], where: [], klines: [], options: {}, interval: 0 };
    this.range(statement);
    do statement.columns.push(this.column());
    while (this.takes(','));
    while (this.clause(statement));
    return statement;
  }

  expect(value: string): void {
    const token = this.next();
    if (token.value.toUpperCase() !== value.toUpperCase()) {
      throw new QueryError(`${value} expected, not ${token.value}`);
    }
  }

  private range(statement: Statement): void {
    if (this.takes('HISDATE')) {
      this.expect('LAST');
      statement.days = this.takes('TO') ? 1 : 1 - this.number();
      if (statement.days > 1) this.expect('TO');
      this.expect('LAST');
    } else if (this.takes('ROW')) {
      const from = this.number();
      this.expect('TO');
      statement.rows = [from, this.number()];
    }
  }

  private column(): { name: string; alias: string } {
    const name = this.next('word').value;
    return { name, alias: this.takes('AS') ? this.next('word').value : name };
  }

  private clause(statement: Statement): boolean {
    const keyword = this.peek().value.toUpperCase();
    if (this.peek().kind !== 'word') return false;
    this.at += 1;
    switch (keyword) {
      case 'ZCODES':
        this.expect('(');
        statement.codes = this.peek().kind === 'text' ? this.list() : this.statement();
        this.expect(')');
        return true;
      case 'ZSECTORS':
        statement.sector = this.inBrackets()[0];
        return true;
      case 'ZCODE':
        statement.code = this.next('text').value;
        return true;
      case 'FROM':
        statement.table = this.next('word').value.toLowerCase();
        return true;
      case 'FIXED':
        statement.fixed = this.next('text').value;
        return true;
      case 'FROMCOORD':
        statement.payload = this.inBrackets()[0];
        return true;
      case 'COLLECT':
        statement.collect = this.inBrackets()[0];
        return true;
      case 'KLINE_ARGS':
        statement.klines = this.inBrackets().map((argument) => argument.toLowerCase());
        return true;
      case 'WHERE':
        do {
          const [column, operator, value] = [this.next('word'), this.next('sign'), this.next()];
          statement.where.push({ column: column.value, operator: operator.value, value: value.value });
        } while (this.takes('AND'));
        return true;
      case 'ORDER':
        this.expect('BY');
        statement.order = { column: this.next('word').value, descending: false };
        if (this.takes('DESC')) statement.order.descending = true;
        else this.takes('ASC');
        return true;
      case 'OPTION':
        this.expect('(');
        do {
          const name = this.next('word').value.toUpperCase();
          statement.options[name] = this.takes('=') ? this.next().value : '';
        } while (this.takes(','));
        this.expect(')');
        return true;
      case 'LATENCY':
        this.expect('(');
        statement.interval = this.number();
        this.expect('MS');
        this.expect(')');
        return true;
      default:
        throw new QueryError(`unknown clause ${keyword}`);
    }
  }

  private inBrackets(): string[] {
    this.expect('(');
    const values = this.list();
    this.expect(')');
    return values;
  }

  private list(): string[] {
    const values: string[] = [];
    do values.push(this.next().value);
    while (this.takes(','));
    return values;
  }

  private number(): number {
    const { value } = this.next('word');
    if (!/^-?\d+$/.test(value)) throw new QueryError(`number expected, not ${value}`);
    return Number(value);
  }

  private peek(): Token {
    return this.tokens[this.at] ?? { kind: 'end', value: 'end' };
  }

  private next(kind?: Token['kind']): Token {
    const token = this.peek();
    if (kind && token.kind !== kind) throw new QueryError(`${kind} expected, not ${token.value}`);
    this.at += 1;
    return token;
  }

  /** Takes the word or sign when it comes next. Quoted text never counts as a word of the language. */
  private takes(value: string): boolean {
    const token = this.peek();
    const found = token.kind !== 'text' && token.value.toUpperCase() === value;
    if (found) this.at += 1;
    return found;
  }
}
