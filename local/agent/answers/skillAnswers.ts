/*
 * Handles three requests about skills: recommending official ones, creating one and changing one.
 * Creating and editing both prepare the texts first, then pass them to writeSkill with a `store`
 * callback, so they share the display and differ in what is saved. writeSkill shows the content
 * line by line, calls `store` and words its ending by whether a skill came back. Creating a skill
 * ends by waiting for the reader, while the other two simply finish.
 */
import {
  changeSkill,
  findSkill,
  makeSkill,
  skillsOf,
  type Skill,
  type SkillTexts,
} from '../../skills/SkillBook';
import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import { nameOf, wording } from '../writing/facts';
import { call, write } from '../writing/pen';
import { subjectOf, type Question } from '../Question';
import { titleOf } from '../titleOf';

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
  // The keys are the Chinese names of official skills and also act as the filter below: a skill
  // without a task here isn't recommended, and a key without a matching skill has no effect.
  const tasks: Record<string, string> = {
    财报速读: say(`用一页纸讲清${name}最近的财报`, `Put the latest results of ${name} on one page`),
    同业对比: say(`把${name}和三家同业逐项比较`, `Compare ${name} with three peers line by line`),
  };
  const skills = skillsOf(question.userId, 'official').filter(({ nameCn }) => nameCn in tasks);
  yield* call(answer, {
    name: 'detect_skill',
    result: skills.map((skill) => ({
      ...skill,
      task: tasks[skill.nameCn],
      listingId: `listing-${skill.skillId}`,
    })),
  });
  answer.add('Feedback');
}

/**
 * Renders a skill as a Markdown file with a front matter block and numbered steps. A skill without
 * steps gets an empty list.
 */
const skillText = ({ nameCn, nameEn, descriptionCn, steps = [] }: Skill) =>
  `---
name_cn: ${nameCn}
name_en: ${nameEn}
description: ${descriptionCn} (project)
---

# ${nameCn}

${steps.map((step, index) => `${index + 1}. ${step}`).join('\n')}
`;

/** Shows the skill being written, and stores it by `store` once it stands. */
function* writeSkill(
  { language }: Question,
  answer: AnswerNode,
  draft: SkillTexts,
  tool: 'upload_skill' | 'update_skill',
  store: () => Skill | undefined,
): Writing {
  const say = wording(language);
  const name = say(draft.nameCn, draft.nameEn);
  // The id and source type only complete the Skill type; skillText prints neither, so the empty id
  // doesn't show up in the content.
  const content = skillText({ ...draft, skillId: '', sourceType: 'user' });
  const writing = answer.add('ToolCall', {
    id: `${answer.component.id}-skill`,
    name: 'generate_skill_content',
    args: {},
    skillMeta: {
      name_cn: draft.nameCn,
      name_en: draft.nameEn,
      description: `${draft.descriptionCn} (project)`,
    },
    result: [],
    status: 'running',
    startTime: new Date().toISOString(),
  });
  // Splitting behind each line break keeps the break on its line, so the pieces joined give the
  // content back unchanged: “a\nb” becomes “a\n” and “b”.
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
  // Storing waits until the content has been shown, so an answer stopped before this point saves
  // nothing.
  const skill = store();
  yield* call(answer, {
    name: tool,
    result: {
      success: !!skill,
      ...(skill && { skill_id: skill.skillId, skill_name_cn: skill.nameCn, skill_name_en: skill.nameEn }),
    },
  });
  const text = answer.add('Markdown', { text: [], type: 'final' });
  // No skill from `store` means the change was refused. The answer then ends without the file
  // tree.
  if (!skill) {
    yield* write(
      text,
      say('这个技能不是你创建的，我不能改动它。', 'You haven’t made this skill, so I can’t change it.'),
    );
    return;
  }
  yield* write(
    text,
    say(
      `技能“${name}”已经写好并存下。以后输入 / 就能选用它。`,
      `The skill “${name}” is written and stored. Type / in the question to use it.`,
    ),
  );
  // The content repeats what was shown above, and template.md repeats the text of the resources
  // call, so these have to change together.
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
}

/** The wish for a skill itself, before what the skill is to do. */
const WISH =
  /^\s*(请|帮我|给我)*创建(一个)?技能[:：，,\s]*|^.*?\bcreate (an? |my )?(new )?skill\b( (that|to|for|which))?[:,\s]*/i;

/**
 * Strips the wish and the closing punctuation to find the goal: “create a skill that compares two
 * banks.” leaves “compares two banks”. The goal then serves as description and first step, and
 * titleOf makes the name from it. If nothing is left, as with “帮我创建一个技能：”, a ready-made morning
 * brief is used.
 */
function draftFor({ text, language }: Question): SkillTexts {
  const say = wording(language);
  const goal = text.replace(WISH, '').replace(/[。.!！\s]+$/, '');
  if (!goal)
    return {
      nameCn: '晨会要点',
      nameEn: 'Morning brief',
      descriptionCn: '把隔夜消息整理成晨会要点',
      descriptionEn: 'Turns overnight news into notes for the morning meeting',
      steps: [
        say('读取隔夜外盘和主要指数', 'Read the overnight session and the main indices'),
        say('挑出影响持仓的三条消息', 'Pick the three news items that touch the holdings'),
        say('每条写一句结论和一个动作', 'Write one conclusion and one action for each'),
      ],
    };
  const name = titleOf(goal);
  return {
    nameCn: name,
    nameEn: name,
    descriptionCn: goal,
    descriptionEn: goal,
    steps: [
      goal,
      say('先写结论，再列依据', 'Write the verdict first, then what it rests on'),
      say('注明每个数字的出处', 'Name the source of every figure'),
    ],
  };
}

/** Writes a skill, stores it and offers to try it. */
export function* createSkillAnswer(question: Question, answer: AnswerNode): Writing {
  const say = wording(question.language);
  const draft = draftFor(question);
  // The draft that is shown is also the one that is stored, under the user who asked.
  yield* writeSkill(question, answer, draft, 'upload_skill', () => makeSkill(question.userId, draft));
  answer.add('MessagePublishSkillBanner');
  yield* call(answer, {
    name: 'skill_clarify_tool',
    args: { questions: say('要不要现在就试一次？', 'Would you like to try it right away?') },
    beats: 2,
  });
  return 'input-required';
}

/** Adds what the question asks for, behind its colon, to the skill that comes along. */
export function* editSkillAnswer(question: Question, answer: AnswerNode): Writing {
  const { text, userId, skillIds, language } = question;
  const say = wording(language);
  // Only the first skill that came along is changed. An empty list leads to a look-up with an
  // empty id.
  const skill = findSkill(userId, skillIds[0] ?? '');
  if (!skill) {
    const reply = answer.add('Markdown', { text: [], type: 'final' });
    yield* write(reply, say('我没有看到要修改的技能。', 'No skill came along that I could change.'));
    return;
  }
  // Takes what follows the first colon, full-width or not: “Edit this skill: add a risk section”
  // gives “add a risk section”. Without a colon a general closing step is added instead.
  const wish =
    /[:：]\s*(.+)$/.exec(text)?.[1] ?? say('最后列出要继续跟踪的事项', 'End with what to keep an eye on');
  // The wish is added to both descriptions and becomes the last step. A skill without steps gets
  // its description as the first one, so the new step doesn't stand alone.
  const change = {
    descriptionCn: `${skill.descriptionCn}；${wish}`,
    descriptionEn: `${skill.descriptionEn}; ${wish}`,
    steps: [...(skill.steps ?? [skill.descriptionCn]), wish],
  };
  // The display needs the full skill with the change laid over it, while changeSkill gets only the
  // changed fields.
  yield* writeSkill(question, answer, { ...skill, ...change }, 'update_skill', () =>
    changeSkill(userId, skill.skillId, change),
  );
}
