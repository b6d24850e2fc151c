// @vitest-environment jsdom
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { extractInlineSkills } from './codec/extractInlineSkills';
import { findInlineTags } from './codec/findInlineTags';
import { findHashTrigger } from './codec/findTrigger';
import { parseQuestionSegments } from './codec/parseQuestionSegments';
import { serializeTagSegments } from './codec/serializeTagSegments';
import type { TagRecord } from './codec/TagSegment';
import { highlightSkills } from './highlightSkills';
import { SkillTag } from './SkillTag';
import { StockTag } from './StockTag';

it.each([
  ['请用{技能：行情}看{股票：贵州茅台|600519.SH}', '请用 [行情] 看 (贵州茅台 600519.SH)'],
  ['{ SKILL : A{B }}', '[A{B] }'],
  ['{股票：|600519.SH}{股票：茅台}', '(600519.SH 600519.SH) (茅台 )'],
  ['{技能名：X}{连接器：X}{@研究员}{技能： }', '{技能名：X}{连接器：X}{@研究员}{技能： }'],
])('reads %s', (question, pieces) => {
  const shown = parseQuestionSegments(question).map((segment) => {
    if (segment.type === 'skill') return `[${segment.skill.nameCn}]`;
    return segment.type === 'stock' ? `(${segment.stock.name} ${segment.stock.code})` : segment.text;
  });
  expect(shown.join(' ')).toBe(pieces);
});

it('finds experts when asked to', () => {
  const [expert, ...others] = findInlineTags('问{ @研究员 }和{@a{b}', { includeExperts: true });
  expect([expert.kind, expert.value, expert.start, expert.end, others]).toEqual([
    'expert',
    '研究员',
    1,
    9,
    [],
  ]);
});

const skill = (names: Partial<TagRecord>) => ({ id: 's1', type: 'skill', label: 'L', ...names });
it.each<[TagRecord, string, string]>([
  [skill({ payload: { nameCn: ' 行情 ', nameEn: 'Quotes' } }), '{技能：行情}', '{skill:Quotes}'],
  // An own name counts even when it is empty.
  [skill({ nameCn: '', payload: { nameCn: 'X' } }), '{技能：L}', '{skill:L}'],
  [{ id: '', type: 'stock', label: 'A|B|C' }, '{股票：A|B}', '{股票：A|B}'],
  [{ id: '', type: 'stock', label: '', payload: { code: '1.SH' } }, '{股票：1.SH|1.SH}', '{股票：1.SH|1.SH}'],
  [{ id: '', type: 'stock', label: ' ' }, '', ''],
  [{ id: 'e', type: 'expert', label: '张三', payload: { sendName: '研究员' } }, '{@研究员}', '{@研究员}'],
  [{ id: 'x', type: 'file', label: '年报' }, '{年报}', '{年报}'],
])('writes %j', (tag, chinese, english) => {
  const written = [undefined, 'zh-TW', 'EN'].map((locale) =>
    serializeTagSegments([{ type: 'tag', tag }], locale),
  );
  expect(written).toEqual([chinese, chinese, english]);
});

it('takes skills out of a text that fills the message box', () => {
  const { fillText, skills } = extractInlineSkills(
    '先用{技能：A}查，{ 技能名: B }{技能： }再用{skill:A}看{股票：C}',
  );
  expect(fillText).toBe('先用查，再用看{股票：C}');
  expect(skills.map(({ skillId }) => skillId)).toEqual(['inline-A-0', 'inline-B-1', 'inline-A-2']);
  expect(extractInlineSkills('看{技能： }').fillText).toBe('看{技能： }');
});

it.each([
  ['请分析 #贵州', 7, { start: 4, end: 7, query: '贵州' }],
  ['abc#x', 99, { start: 3, end: 5, query: 'x' }],
  ['#', 1, { start: 0, end: 1, query: '' }],
  ['# 贵州', 4, null],
  ['ab#', 2, null],
])('looks for a trigger in "%s" at %i', (text, caret, match) => {
  expect(findHashTrigger(text, caret)).toEqual(match);
});

it.each([
  [
    'a skill by its Chinese name',
    () => <SkillTag skill={{ nameCn: '行情', nameEn: 'Quotes' }} />,
    /title="行情"/,
  ],
  ['a skill by its id', () => <SkillTag skill={{ skillId: 'abc' }} />, /data-skill-name="abc"/],
  ['no skill without a name', () => <SkillTag skill={{}} />, /^$/],
  ['the kind of a security', () => <StockTag stock={{ name: 'A', securityType: 'X' }} />, /badge--other/],
  ['a security without a kind', () => <StockTag stock={{ code: '1.SH' }} />, /data-stock-name="1.SH"><svg/],
])('shows %s', (_name, tag, markup) => expect(renderToStaticMarkup(tag())).toMatch(markup));

it('marks what was searched for, taken literally', () => {
  const marked = (text: string, query: string) => renderToStaticMarkup(highlightSkills(text, query));
  expect(marked('Deep Research', 're')).toBe('Deep <span class="orvex-skill-highlight">Re</span>search');
  expect(marked('C and C++', 'c++')).toBe('C and <span class="orvex-skill-highlight">C++</span>');
});
