// @vitest-environment jsdom
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { findInlineTags } from './codec/findInlineTags';
import { parseQuestionSegments } from './codec/parseQuestionSegments';
import { highlightSkills } from './highlightSkills';
import { SkillTag } from './SkillTag';
import { StockTag } from './StockTag';

// The second row ends its tag at the first closing brace: the name is "A{B" and the second brace
// stays behind as text. The third has a security without a name, which shows its code twice, and
// one without a code. In the last, unknown kinds and a blank skill stay in the text as typed.
it.each([
  ['请用{技能：行情}看{股票：贵州茅台|600519.SH}', '请用 [行情] 看 (贵州茅台 600519.SH)'],
  ['{ SKILL : A{B }}', '[A{B] }'],
  ['{股票：|600519.SH}{股票：茅台}', '(600519.SH 600519.SH) (茅台 )'],
  ['{技能名：X}{连接器：X}{@研究员}{技能： }', '{技能名：X}{连接器：X}{@研究员}{技能： }'],
])('reads %s', (question, pieces) => {
  // Writes skills in square brackets and securities in round ones, so that one string shows both
  // the kinds and the order of the pieces.
  const shown = parseQuestionSegments(question).map((segment) => {
    if (segment.type === 'skill') return `[${segment.skill.nameCn}]`;
    return segment.type === 'stock' ? `(${segment.stock.name} ${segment.stock.code})` : segment.text;
  });
  expect(shown.join(' ')).toBe(pieces);
});

it('finds experts when asked to', () => {
  // The end is exclusive: the opening brace stands at 1, the closing one at 8, so the tag ends at
  // 9. The second candidate has a brace inside its name and is not found.
  const [expert, ...others] = findInlineTags('问{ @研究员 }和{@a{b}', { includeExperts: true });
  expect([expert.kind, expert.value, expert.start, expert.end, others]).toEqual([
    'expert',
    '研究员',
    1,
    9,
    [],
  ]);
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
  // Case is ignored in the search but kept in what is shown. In the next check the plus signs
  // count as plain characters, so the lone C stays unmarked.
  expect(marked('Deep Research', 're')).toBe('Deep <span class="orvex-skill-highlight">Re</span>search');
  expect(marked('C and C++', 'c++')).toBe('C and <span class="orvex-skill-highlight">C++</span>');
});
