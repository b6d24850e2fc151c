/*
 * Puts the chat's `TagInput` on a test page and shows what its text is parsed into. The message is
 * held as one string: the editor, the samples and the clear button all write it, and the segments
 * below are parsed from it afresh on each render. Skills are loaded once by `useLabSkills` and
 * filtered here, while securities are looked up through the search service for each query the
 * editor passes on.
 */
import { useMemo, useRef, useState } from 'react';
import { TagInput } from '~/chat/composer/tags/editor/TagInput';
import type { TagInputHandle } from '~/chat/composer/tags/editor/TagInputProps';
import type { TagCandidate, TagTrigger } from '~/chat/composer/tags/menu/TagTrigger';
import type { Skill } from '~/chat/skills/skillRecords';
import { skillName } from '~/chat/skills/skillTexts';
import { parseTagSegments } from '~/chat/tags/codec/parseTagSegments';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { normalizeSearchResults, searchSecurities } from '~/market/data/api/securitySearch';
import { Button } from '~/ui/controls/Button';
import { showToast } from '~/ui/showToast';
import { TestCard } from '../TestCard';
import { TagLabPage } from './TagLabPage';
import { TagOutput } from './TagOutput';
import { useLabSkills } from './useLabSkills';

const NOTICE_MS = 1200;

/**
 * Tags are written as the text protocol has them: `{type：name}` with a full-width colon, and for
 * securities a code behind `|`, as in `贵州茅台|600519.SH`. The names double as React keys.
 */
const SAMPLES = [
  ['技能示例', '请先使用{技能：上证指数实时行情}查询行情，再使用{技能：A股短线策略报告}进行分析'],
  ['标的示例', '关注{股票：贵州茅台|600519.SH}的最新走势，对比{股票：宁德时代|300750.SZ}'],
  ['混合示例', '先{技能：上证指数实时行情}查行情，关注{股票：贵州茅台|600519.SH}再分析'],
  ['斜杠示例', '请总结这份文档，并继续 /'],
];

const WORDS = {
  structure: { title: '结构化数据', description: '从正文协议反解；技能按名称传递，不包含候选技能 ID。' },
  text: { title: '纯文本序列化', empty: '无输入' },
  bubble: { title: '气泡预览', empty: '暂无内容' },
};

/**
 * Matches any part of either name or the id, ignoring case and outer blanks: ` ABC ` finds a skill
 * with the id `x-abc-1`. An empty query matches every skill, so a bare slash offers the full list.
 */
function findSkills(skills: readonly Skill[], query: string, isEnglish: boolean): TagCandidate[] {
  const wanted = query.trim().toLowerCase();
  return skills
    .filter(({ nameCn, nameEn, skillId }) =>
      [nameCn, nameEn, skillId].some((text) => text?.toLowerCase().includes(wanted)),
    )
    .map((skill) => ({
      id: skill.skillId,
      label: skillName(skill, isEnglish),
      description: skill.skillId,
      payload: skill,
    }));
}

/**
 * An empty query is sent as `0`, so the search always has a keyword. The same language flag goes
 * to the request and to the normalizer; keep the two in step. A failed search isn't caught here
 * but rejects to the editor.
 */
async function findStocks(query: string, isEnglish: boolean): Promise<TagCandidate[]> {
  const reply = await searchSecurities({ keyword: query || '0', lang: isEnglish ? 102 : 101 });
  return normalizeSearchResults(reply, isEnglish).map((hit) => ({
    id: hit.code,
    label: hit.name,
    description: hit.code,
    payload: hit,
  }));
}

/** The chat's own editor, with skills and securities among the words. */
export function AllTagInputPage() {
  const language = useAppLanguage();
  const field = useRef<TagInputHandle>(null);
  const [text, setText] = useState('');
  const { skills, reload } = useLabSkills({
    failed: '技能加载失败',
    // Skills may be retired without the account changing, and then the text is kept. It is cleared
    // only for a new account.
    onRetire: ({ accountChanged }) => accountChanged && setText(''),
  });
  // The `options` functions close over `skills` and `language`, so both must be dependencies;
  // otherwise the menu would go on searching an old list. Typing alone doesn't rebuild the array.
  const mentions = useMemo((): TagTrigger[] => {
    const isEnglish = language === 'en-US';
    return [
      {
        trigger: '/',
        type: 'skill',
        menuTitle: '选择技能…',
        // Answers at once, whereas the securities below come as a promise; the editor takes both.
        options: (query) => findSkills(skills, query, isEnglish),
      },
      {
        trigger: '#',
        type: 'stock',
        menuTitle: '选择标的…',
        options: (query) => findStocks(query, isEnglish),
      },
    ];
  }, [skills, language]);

  // Replaces the text instead of adding to it. Focusing within the tap matters on phones, where
  // some browsers raise the keyboard only during a user gesture.
  const fill = (sample: string) => {
    setText(sample);
    field.current?.focus();
  };
  const tell = (notice: string) => void showToast(notice, { duration: NOTICE_MS });
  return (
    <TagLabPage
      title="AllTag 富文本输入实验"
      label="共用生产编辑器（混排实验）"
      isEmpty={!text.trim()}
      onVoice={() => tell('语音按钮：仅实验页展示')}
      onSend={() => tell('发送按钮：实验页仅展示')}
      input={
        <TagInput
          ref={field}
          inlineTags
          value={text}
          onChange={setText}
          language={language}
          placeholder="输入 / 选择技能，# 选择标的"
          lineHeight={24}
          maxRows={6}
          mentions={mentions}
        />
      }
    >
      <TestCard
        title="PC 富文本标签对齐验证"
        description={
          <>
            与生产输入框共用 StockTemplateInput 编辑底座：支持 <code>/</code> 技能、<code>#</code>{' '}
            标的原位混排、模板粘贴重建和跨标签删除。本页发送、语音仅演示。
          </>
        }
      >
        <div className="my-account__test-grid">
          <Button kind="filled" onClick={reload}>
            重新加载技能
          </Button>
          {SAMPLES.map(([name, sample]) => (
            <Button key={name} onClick={() => fill(sample)}>
              {name}
            </Button>
          ))}
          <Button onClick={() => setText('')}>清空</Button>
        </div>
        <p className="my-account__test-status">已加载技能：{skills.length}</p>
      </TestCard>
      <TagOutput segments={parseTagSegments(text)} text={text} words={WORDS} />
    </TagLabPage>
  );
}
