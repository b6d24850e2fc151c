/*
 * Serves a user's skills as lists or one by one, and passes changes on to SkillBook, which holds
 * the state. A list is filtered, sorted if asked, and only then cut into a page. For a change,
 * what SkillBook returns decides between done and a refusal. Loading the module also registers the
 * shared cases as examples for the chat.
 */
import { Reply, signedIn, type Call, type Service } from '../../service';
import { sharedCases } from '../../skills/sharedCases';
import {
  findSkill,
  passOnSkill,
  removeSkill,
  resetSkills,
  skillsOf,
  switchOnSkills,
  switchSkill,
  voteForSkill,
  type ShownSkill,
} from '../../skills/SkillBook';
import { readPhone, type User } from '../../world';
import { answerAhead } from '../chat/agent';
import { offerExample } from '../chat/chatData';

/** Ids travel as numbers, as the service's own language writes them. */
const withNumberIds = (reply: object, status = 200) =>
  new Reply(
    status,
    JSON.stringify(reply).replace(/("(?:id|skillId|communitySkillId|shareId)":)"(\d+)"/g, '$1$2'),
    { 'content-type': 'application/json; charset=utf-8' },
  );

const done = (data: unknown) => withNumberIds({ code: 0, success: true, message: 'success', data });
/**
 * The number goes out both as the status and in the body.
 */
const refuse = (status: number, message: string) =>
  new Reply(status, { code: status, success: false, message });
const unknownSkill = () => refuse(404, 'There is no such skill.');

/**
 * Any field may be missing: listOf then takes every category and any text, and pageOf page 1 with
 * 36 skills.
 */
interface ListParams {
  current?: number;
  pageSize?: number;
  keyword?: string;
  categoryIds?: string[];
  sortField?: string;
  isAsc?: boolean;
}

/**
 * Above 9007199254740991 a number can't hold every digit, so an id is taken only as a string.
 */
const idIn = ({ body }: Call) => {
  const { skillId } = Object(body) as { skillId?: unknown };
  // A number has lost its last digits on the way.
  return typeof skillId === 'string' ? skillId : '';
};

/**
 * Pages count from 1. 120 skills at 36 a page make 4 pages, the last with the 12 from place 108
 * on. An empty list still has one page, and a page past the end is empty.
 */
function pageOf(skills: ShownSkill[], { current = 1, pageSize = 36 }: ListParams) {
  const data = skills.slice((current - 1) * pageSize, current * pageSize);
  return {
    data,
    current,
    pageSize,
    total: skills.length,
    pages: Math.max(1, Math.ceil(skills.length / pageSize)),
  };
}

/**
 * Makes the handler for one sourceType, so the four list routes differ in nothing else.
 */
const listOf = (sourceType: string) =>
  signedIn(({ body }, { userid }) => {
    const params = Object(body) as ListParams;
    const keyword = params.keyword?.toLowerCase() ?? '';
    const skills = skillsOf(userid, sourceType).filter(({ category, ...texts }) => {
      const { nameCn, nameEn, descriptionCn, descriptionEn } = texts;
      // No categories, or an empty list of them, let every skill through. A skill without a
      // category counts as general.
      const isMeant = !params.categoryIds?.length || params.categoryIds.includes(category ?? 'general');
      return (
        isMeant && `${nameCn}\n${nameEn}\n${descriptionCn}\n${descriptionEn}`.toLowerCase().includes(keyword)
      );
    });
    // The highest score comes first unless isAsc is set, and a missing score counts as 0: of 5 and
    // 9, the difference 4 puts 9 in front. filter() has made a new array, so sorting in place
    // doesn't disturb the one from SkillBook.
    if (params.sortField === 'hotScore')
      skills.sort((a, b) => ((b.hotScore ?? 0) - (a.hotScore ?? 0)) * (params.isAsc ? -1 : 1));
    return done(pageOf(skills, params));
  });

/**
 * From the field in the answer to the sourceType that SkillBook knows.
 */
const groups = {
  created: 'user',
  unlocked: 'official',
  unlockedCommunity: 'community',
  unlockedInternal: 'internal',
};

function enabledSkills({ body }: Call, { userid }: User) {
  // The 200 stands before the spread, so a pageSize in the body wins over it, and the 36 of pageOf
  // doesn't come into play.
  const params = { pageSize: 200, ...Object(body) } as ListParams;
  const pages = Object.entries(groups).map(([field, sourceType]) => [
    field,
    pageOf(
      skillsOf(userid, sourceType).filter(({ isEnabled }) => isEnabled),
      params,
    ),
  ]);
  return done(Object.fromEntries(pages));
}

interface Survey {
  star?: unknown;
  content?: unknown;
  taskId?: unknown;
  contextId?: unknown;
}

// Runs once, at load. The answer is wrapped in a function because it needs the origin, which is
// known only when it is called. Each case has a context id of its own.
for (const { shareId, questionCn } of sharedCases)
  offerExample(shareId, questionCn, (origin) => answerAhead(questionCn, `context-${shareId}`, origin));

export const service: Service = {
  routes: {
    'POST /api/skills/my-skills': listOf('user'),
    'POST /api/skills/my-unlocked-skills': listOf('official'),
    'POST /api/skills/community-skills': listOf('community'),
    'POST /api/skills/internal-skills': listOf('internal'),
    'POST /api/skills/my-enabled-skills': signedIn(enabledSkills),
    'GET /api/skills/enabled/:id': signedIn(({ params }, { userid }) => {
      const skill = findSkill(userid, params.id);
      // Whoever followed a link knows the skill by the link's id.
      return skill ? done({ ...skill, skillId: params.id }) : unknownSkill();
    }),
    'POST /api/skills/toggle': signedIn((call, { userid }) => {
      const { enabled } = Object(call.body) as { enabled?: unknown };
      // Text such as "false" is refused, since as a condition it would count as true.
      if (typeof enabled !== 'boolean') return refuse(400, 'enabled is true or false');
      const skillId = idIn(call);
      return switchSkill(userid, skillId, enabled) ? done({ skillId, enabled }) : unknownSkill();
    }),
    'POST /api/skills/delete': signedIn((call, { userid }) => {
      const skillId = idIn(call);
      if (removeSkill(userid, skillId)) return done({ skillId });
      // removeSkill tells only that nothing was deleted. Whether the user can find the skill then
      // separates 403, somebody else's, from 404, unknown.
      return findSkill(userid, skillId) ? refuse(403, 'Somebody else has made this skill.') : unknownSkill();
    }),
    'POST /api/my-skill/share': signedIn((call, { userid }) => {
      // This is the id for the link, not the skill's own; the route for one enabled skill finds
      // the skill by it.
      const id = passOnSkill(userid, idIn(call));
      return id ? done({ id }) : unknownSkill();
    }),
    'POST /api/skillcompetition/vote': signedIn((call, { userid }) => {
      const skillId = idIn(call);
      // Anything but true, a missing field included, counts as no vote.
      const isVoted = Object(call.body).isVoted === true;
      return voteForSkill(userid, skillId, isVoted)
        ? done({ skillId, isVoted })
        : refuse(400, 'The skill takes no votes.');
    }),
    'POST /api/skills/feedback/submit': signedIn(({ body }) => {
      const { star, content = '', taskId, contextId } = Object(body) as Survey;
      // Both ids are needed, and a comment of exactly 300 characters still passes. A missing
      // comment counts as empty.
      const isWhole = taskId && contextId && String(content).length <= 300;
      // Number() lets "4" pass as well as 4, while 0 and 2.5 aren't in the list.
      return isWhole && [1, 2, 3, 4, 5].includes(Number(star))
        ? done({})
        : refuse(400, 'expects 1 to 5 stars for a task of a conversation');
    }),
    'POST /local/skills': ({ body }) => {
      const { count } = Object(body) as { count?: unknown };
      // The order matters: switchOnSkills changes the state, so it comes last and runs only for a
      // whole number from 0 up. If it returns false, the answer is the same 400.
      const isDone =
        Number.isInteger(count) &&
        Number(count) >= 0 &&
        switchOnSkills(readPhone().user.userid, Number(count));
      return isDone ? new Reply(204) : refuse(400, 'count says how many skills are on; there are some 130');
    },
  },
  reset: resetSkills,
};
