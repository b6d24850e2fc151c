import { expect, it } from 'vitest';
import { projectFile } from './projectFile';
import { readText } from './readText';
import { sampleFile } from './samples';

it.each(['pdf', 'docx', 'md', 'html'])('reads a report as %s', async (extension) => {
  const { body } = projectFile(`zh/600519.SH/report/file.${extension}`, '')!;
  expect(await readText(`简报.${extension}`, Buffer.from(body as Buffer))).toContain('贵州茅台研究简报');
});

it('reads what a trading desk exports', async () => {
  const { body } = sampleFile('成交记录.csv')!;
  expect(await readText('成交记录.csv', Buffer.from(body as Buffer))).toContain('贵州茅台');
});

it('reads what Excel saves as Unicode text', async () => {
  expect(await readText('持仓.txt', Buffer.from('\ufeff代码\t名称', 'utf16le'))).toBe('代码\t名称');
});
