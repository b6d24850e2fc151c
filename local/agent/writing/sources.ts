import type { AnswerNode } from '../AnswerNode';
import { documentText, type SourceDocument } from './documents';
import type { Question } from '../Question';

/** A document as answers carry it. */
export const referenceTo = (document: SourceDocument, origin: string) => ({
  type: document.type,
  text: document.title,
  content: documentText(document),
  publishdate: document.date,
  sitename: document.site[0],
  'sitename-01': document.site[1],
  url: `${origin}/news/articles/${document.id}`,
  docId: document.id,
  docIdEncry: document.id,
  zoltcode: document.id.replace(/-.*/, ''),
  vovPermissionFlag: '1',
  traceFlag: '1',
});

/** A table that an answer drew on, as a file of the project. */
export interface SourceTable {
  title: string;
  /** project/… .csv */
  url: string;
}

/** The numbered sources of one answer: its documents, then its tables. */
export class Sources {
  constructor(
    private readonly question: Question,
    private readonly documents: SourceDocument[],
    private readonly tables: SourceTable[] = [],
  ) {}

  /** The marker behind a statement that rests on a passage of a document, counted from 1. */
  cite(number: number, passage: string): string {
    const start = documentText(this.documents[number - 1]).indexOf(passage);
    return `【${number}(${start},${start + passage.length})】`;
  }

  citeTable(number: number): string {
    return `【${this.documents.length + number}(0,1)】`;
  }

  add(answer: AnswerNode): void {
    const documents = this.documents.map((document) => referenceTo(document, this.question.origin));
    const tables = this.tables.map(({ title, url }) => ({
      type: 'Kesh',
      text: title,
      title,
      rawSentence: title,
      table: { title, url },
      traceFlag: '1',
    }));
    answer.add('AnswerLinks', { refList: [...documents, ...tables], suggestList: documents });
  }
}
