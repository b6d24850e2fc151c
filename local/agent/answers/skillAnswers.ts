import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import { nameOf, wording } from '../writing/facts';
import { call, write } from '../writing/pen';
import { subjectOf, type Question } from '../Question';

/** Answers, and says which skills would do it better. */
export function* recommendSkillsAnswer(question: Question, answer: AnswerNode): Writing {
  const say = wording(question.language);
  const name = nameOf(subjectOf(question), question.language);
  yield* call(answer, { name: 'find_tool', argsDisplay: say('适合的技能', 'Skills that fit') });
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    say(
      '这件事有现成的技能可用：它们有固定的步骤和输出格式，比随手一问更稳定。',
      'There are skills for this. They follow set steps and a set format, so results stay comparable from one time to the next.',
    ),
  );
  const skills = [
    {
      skillId: 'earnings-brief',
      nameCn: '财报速读',
      nameEn: 'Earnings brief',
      descriptionCn: '把一份财报读成一页要点。',
      descriptionEn: 'Reads a report down to one page.',
      task: say(`用一页纸讲清${name}最近的财报`, `Put the latest results of ${name} on one page`),
    },
    {
      skillId: 'peer-review',
      nameCn: '同业对比',
      nameEn: 'Peer review',
      descriptionCn: '逐项比较估值、成长和走势。',
      descriptionEn: 'Compares valuation, growth and trend line by line.',
      task: say(`把${name}和三家同业逐项比较`, `Compare ${name} with three peers line by line`),
    },
  ];
  yield* call(answer, {
    name: 'detect_skill',
    result: skills.map((skill) => ({ ...skill, listingId: `listing-${skill.skillId}` })),
  });
  answer.add('Feedback');
}

const skillText = (language: Question['language'], name: string, steps: string[]) =>
  `---
name_cn: ${language === 'zh' ? name : '晨会要点'}
name_en: Morning brief
description: ${language === 'zh' ? '把隔夜消息整理成晨会要点 (project)' : 'Turns overnight news into notes for the morning meeting (project)'}
---

# ${name}

${steps.map((step, index) => `${index + 1}. ${step}`).join('\n')}
`;

/** Writes a skill, stores it and offers to try it. */
export function* createSkillAnswer({ language }: Question, answer: AnswerNode): Writing {
  const say = wording(language);
  const name = say('晨会要点', 'Morning brief');
  const steps = [
    say('读取隔夜外盘和主要指数', 'Read the overnight session and the main indices'),
    say('挑出影响持仓的三条消息', 'Pick the three news items that touch the holdings'),
    say('每条写一句结论和一个动作', 'Write one conclusion and one action for each'),
  ];
  const content = skillText(language, name, steps);
  const skillMeta = {
    name_cn: '晨会要点',
    name_en: 'Morning brief',
    description: say(
      '把隔夜消息整理成晨会要点 (project)',
      'Turns overnight news into notes for the morning meeting (project)',
    ),
  };
  const writing = answer.add('ToolCall', {
    id: `${answer.component.id}-skill`,
    name: 'generate_skill_content',
    args: {},
    skillMeta,
    result: [],
    status: 'running',
    startTime: new Date().toISOString(),
  });
  const lines = content.split(/(?<=\n)/);
  for (let count = 1; count <= lines.length; count++) {
    writing.set({ result: lines.slice(0, count) });
    yield 3;
  }
  writing.set({ status: 'completed', endTime: new Date().toISOString() });
  yield* call(answer, {
    name: 'generate_skill_resources',
    result: { resources: [{ name: 'template.md', content: `## ${name}\n\n- ` }] },
  });
  yield* call(answer, {
    name: 'upload_skill',
    result: {
      success: true,
      skill_id: 'morning-brief',
      skill_name_cn: '晨会要点',
      skill_name_en: 'Morning brief',
    },
  });
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    say(
      `技能“${name}”已经写好并存下。以后输入 / 就能选用它。`,
      `The skill “${name}” is written and stored. Type / in the question to use it.`,
    ),
  );
  answer.add('SkillFileTree', {
    fileTree: [
      { type: 'file', name: 'SKILL.md', path: 'SKILL.md', content },
      {
        type: 'directory',
        name: 'resources',
        path: 'resources',
        children: [
          { type: 'file', name: 'template.md', path: 'resources/template.md', content: `## ${name}\n\n- ` },
        ],
      },
    ],
  });
  answer.add('MessagePublishSkillBanner');
  yield* call(answer, {
    name: 'skill_clarify_tool',
    args: { questions: say('要不要现在就试一次？', 'Would you like to try it right away?') },
    beats: 2,
  });
  return 'input-required';
}
