/*
 * Shows a question being worked on by three members at once, then joins their findings into one
 * verdict. teamWork computes the facts and all findings up front, adds a launch call and a state
 * tree for each member, and lets `together` interleave the memberWork generators. The look-ups
 * therefore only pace the display. The `ending` passed in decides whether all members run or just
 * the first, and is returned as the final state.
 */
import type { TaskState } from '../protocol';
import type { Writing } from '../AgentTask';
import {
  activityText,
  positionText,
  sectorText,
  trendText,
  valuationText,
  verdict,
} from '../writing/analysis';
import { emptyAnswer, type AnswerNode } from '../AnswerNode';
import { factsOf, nameOf, wording, type Facts, type Language } from '../writing/facts';
import { call, close, fileResult, nameEntities, write } from '../writing/pen';
import { projectPath } from '../files/projectPath';
import { subjectOf, type Question } from '../Question';

interface Member {
  title: string;
  role: string;
  deliverables: string;
  /** How many beats its look-up takes; the quickest is done long before the others. */
  beats: number;
  /**
   * The conclusion without its final stop, because both memberWork and the summary add one.
   */
  finding: string;
}

/**
 * Prepares the three members from the same facts, so their findings can't contradict each other on
 * figures. Where there is no valuation, that member reports the price range instead, and empty
 * activity or sector texts are filtered out so no stray separator remains.
 */
function membersFor(facts: Facts, language: Language): Member[] {
  const say = wording(language);
  const name = nameOf(facts.security, language);
  return [
    {
      title: say(`梳理${name}的走势`, `Trace the trend of ${name}`),
      role: say('技术分析师', 'Technical analyst'),
      deliverables: say('走势小结', 'Trend summary'),
      beats: 20,
      finding: `${trendText(facts, language)}${say('；', '; ')}${positionText(facts, language)}`,
    },
    {
      title: say('比较同业估值', 'Compare valuations'),
      role: say('估值研究员', 'Valuation researcher'),
      deliverables: say('估值对比表', 'Valuation table'),
      beats: 130,
      finding: valuationText(facts, language) ?? positionText(facts, language),
    },
    {
      title: say('核对资金与行业', 'Check flows and sector'),
      role: say('行业研究员', 'Sector researcher'),
      deliverables: say('行业快照', 'Sector snapshot'),
      beats: 190,
      finding: [activityText(facts, language), sectorText(facts, language)]
        .filter(Boolean)
        .join(say('；', '; ')),
    },
  ];
}

/**
 * Runs one member inside its own tree: to-do list, look-up, finding with a link. At the end it
 * marks both its node and the launch call in the main answer as completed, since the two show the
 * same work in different places.
 */
function* memberWork(question: Question, node: AnswerNode, launch: AnswerNode, member: Member): Writing {
  const { language } = question;
  const say = wording(language);
  const tree = node.inner('state');
  const file = projectPath(language, subjectOf(question));
  // Rebuilds the whole list from the number of items done: with 1, fetching is completed and the
  // conclusion is pending.
  const todos = (done: number) => ({
    todos: [say('取数', 'Fetch figures'), say('得出结论', 'Reach a conclusion')].map((content, index) => ({
      content,
      status: index < done ? 'completed' : 'pending',
    })),
  });
  const plan = tree.add('ToolCall', {
    id: `${tree.component.id}-plan`,
    name: 'write_todos',
    args: todos(0),
    status: 'completed',
  });
  yield* call(tree, {
    name: 'natural_language_get_large_financial_data',
    argsDisplay: member.title,
    result: fileResult(file('peers', `${member.deliverables}.csv`)),
    beats: member.beats,
  });
  plan.set({ args: todos(1) });
  const text = tree.add('Markdown', { text: [], type: 'final' });
  // Encoding keeps spaces and Chinese characters in the file path from breaking the Markdown link.
  const link = `[${member.deliverables}](${encodeURI(file('peers', `${member.deliverables}.csv`))})`;
  yield* write(text, `${member.finding}${say('。', '.')}\n\n${link}`);
  plan.set({ args: todos(2) });
  const endTime = new Date().toISOString();
  node.set({ status: 'completed' });
  launch.set({ status: 'completed', endTime });
}

/** Several pieces of work side by side, one beat of each at a time. */
function* together(works: Writing[]): Writing {
  // `rest` is the number of beats until a piece of work goes on; 0 lets each one start in the
  // first round.
  let running = works.map((work) => ({ work, rest: 0 }));
  while (running.length) {
    running = running.filter((one) => {
      // Counts down without resuming the work. After a yield of 3, two rounds take `rest` from 3
      // to 1 and the third resumes it, so it goes on three beats later.
      if (one.rest > 1) return Boolean(one.rest--);
      const { done, value } = one.work.next();
      // A bare yield counts as one beat.
      one.rest = Number(value ?? 1);
      return !done;
    });
    // One beat passes for the whole round, so the total time follows the slowest member and not
    // the sum of all.
    yield;
  }
}

function* teamWork(question: Question, answer: AnswerNode, ending: TaskState): Writing {
  const { language } = question;
  const say = wording(language);
  const security = subjectOf(question);
  const name = nameOf(security, language);
  const facts = factsOf(security);
  const members = membersFor(facts, language);
  const launches = members.map(({ title, role, deliverables }, index) =>
    answer.add('ToolCall', {
      id: `${answer.component.id}-agent-${index + 1}`,
      name: 'task',
      args: { title, role, deliverables },
      status: 'running',
      startTime: new Date().toISOString(),
    }),
  );
  yield 10;
  // Each tree takes the id of its launch call, which ties the member's work to the call that
  // started it.
  const nodes = launches.map(({ component }) =>
    answer.add('AgentUITreeState', {
      agentId: component.properties.id,
      state: emptyAnswer(String(component.properties.id)),
      status: 'running',
    }),
  );
  // Creating the generators runs none of their code; a member starts only when its generator is
  // first advanced.
  const works = members.map((member, index) => memberWork(question, nodes[index], launches[index], member));
  // Only the first member is run. The summary and the follow-up are skipped, and ResetQuestion is
  // added in their place.
  if (ending === 'failed') {
    yield* works[0];
    answer.add('ResetQuestion');
    return ending;
  }
  // The summary has to wait for this line, which ends only when the last member is done.
  yield* together(works);
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    [
      say(
        `三位成员的结论合在一起：**${name}${verdict(facts, language)}**。`,
        `Taken together, the three findings say of ${name}: **${verdict(facts, language)}**.`,
      ),
      members
        .map(({ role, finding }) => `- **${role}**${say('：', ': ')}${finding}${say('。', '.')}`)
        .join('\n'),
      say(
        '分歧最小的是趋势，最大的是估值：便宜不等于会涨，先等成交配合。',
        'They agree most on the trend and least on valuation: cheap is not the same as rising, so let volume confirm first.',
      ),
    ].join('\n\n'),
  );
  nameEntities(text);
  close(answer, [say(`${name}的风险在哪里？`, `Where are the risks in ${name}?`)]);
  return ending;
}

export const teamAnswer = (question: Question, answer: AnswerNode) => teamWork(question, answer, 'completed');

/** One member gets through, the others don't. */
export const failedAnswer = (question: Question, answer: AnswerNode) => teamWork(question, answer, 'failed');
