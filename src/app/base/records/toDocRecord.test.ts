import { expect, it } from 'vitest';
import { toDocRecord } from './toDocRecord';

const upload = { docType: '0', docSource: '2' };

it.each([
  [
    { fileSource: 'USER', fileName: '年报.pdf.pdf', fileExtension: '.pdf' },
    { ...upload, docName: '年报.pdf', title: '年报.pdf', fileExt: 'PDF' },
  ],
  [
    { sourceCategory: 'UPLOAD', fileName: 'notes.md' },
    { ...upload, title: 'notes', fileExt: 'MD' },
  ],
  [
    { sourceCategory: 'UPLOAD', fileName: 'README' },
    { ...upload, title: 'README', fileExt: '' },
  ],
  [
    { fileType: 'REPORT', fileName: 'Q3 results', fileExtension: '.pdf' },
    { docType: '2', docSource: '1', docName: 'Q3 results.pdf', fileExt: 'PDF' },
  ],
  [
    { fileType: 'NEWS', fileName: 'Rates', fileExtension: '.html' },
    { docType: '1', docSource: '1', docName: 'Rates', fileExt: 'HTML' },
  ],
])('%j', (file, record) => {
  expect(toDocRecord(file)).toMatchObject(record);
});
