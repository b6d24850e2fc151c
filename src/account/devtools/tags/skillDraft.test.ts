/*
 * Runs edits on skill drafts and checks two things after each: the whole draft written back as
 * text, and the piece that is being written. Drafts are read from tagged text, so the reader, the
 * normalizing and the writer are exercised together with the edit itself.
 */
import { expect, it } from 'vitest';
import { textSegment } from '~/chat/tags/codec/TagSegment';
import {
  activeText,
  draftOf,
  insertTag,
  removeTag,
  type SkillDraft,
  writeAt,
  writeBehind,
  writeText,
} from './skillDraft';
import { readSkillTags, skillTagText } from './skillTagText';

/**
 * The place counts segments, not characters, and moves to the nearest text: place 0 in '{技能：旧}' is
 * a tag, so the empty text at 1 becomes active.
 */
const draft = (text: string, active: number): SkillDraft => writeAt(draftOf(readSkillTags(text)), active);
const tag = { id: '7', type: 'skill', label: '新', nameCn: '新' };

it.each<[string, SkillDraft, string, string]>([
  [
    'a skill in the middle of a text',
    insertTag(draft('先 /新再说', 0), { start: 2, end: 4, query: '新' }, tag),
    '先 {技能：新}再说 ',
    '再说 ',
  ],
  [
    'a skill right behind another',
    insertTag(draft('{技能：旧}/', 1), { start: 0, end: 1, query: '' }, tag),
    '{技能：旧}{技能：新}',
    '',
  ],
  ['the only tag taken away', removeTag(draft('先{技能：旧}后', 0), 1), '先后', '先后'],
  [
    'a text emptied between two tags',
    writeText(draft('先{技能：旧}中{技能：新}后', 2), ''),
    '先{技能：旧}{技能：新}后',
    '后',
  ],
  [
    'a tap on a tag before another',
    writeBehind(draft('先{技能：旧}{技能：新}后', 0), 1),
    '先{技能：旧}{技能：新}后',
    '后',
  ],
  ['a tag without a name', draft('先{skill: }后', 0), '先后', '先后'],
  ['a blank before the colon', draft('{技能 ：旧}', 0), '{技能 ：旧}', '{技能 ：旧}'],
])('goes on after %s', (_case, changed, text, active) => {
  expect([skillTagText(changed.segments, false), activeText(changed)]).toEqual([text, active]);
});

// An empty text is kept only where nothing else could be written in.
it('begins with one empty text, and ends with one behind a tag', () => {
  expect(draftOf([]).segments).toEqual([textSegment()]);
  expect(draft('{技能：旧}', 0)).toMatchObject({ active: 1, segments: [{ type: 'tag' }, textSegment()] });
});
