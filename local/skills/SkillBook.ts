import { users } from '../world';
import { communitySkills } from './communitySkills';
import { sharedCases } from './sharedCases';
import { skillTable, type SkillGroup } from './skillTable';

export interface Skill {
  /** 18 digits, more than a number of the page's language can hold. */
  skillId: string;
  communitySkillId?: string;
  nameCn: string;
  nameEn: string;
  descriptionCn: string;
  descriptionEn: string;
  introCn?: string;
  introEn?: string;
  /** Of what the agent has written. */
  steps?: string[];
  sourceType: string;
  category?: string;
  cases?: object[];
  /** How much the community likes it, its votes aside. */
  hotScore?: number;
}

const FIRST_ID = 198_000_000_000_000_000n;
/** Ids of other kinds of things begin elsewhere. */
const COMMUNITY_IDS = 100_000_000_000_000_000n;
const SHARE_IDS = 200_000_000_000_000_000n;
const idAt = (position: number, kind = 0n) => `${FIRST_ID + kind + BigInt(position) * 7_919n}`;

const COMMUNITY_SIZE = 120;

const sourceTypes: Record<SkillGroup, string> = {
  created: 'user',
  official: 'official',
  community: 'community',
  internal: 'internal',
};

const seeded = skillTable.map(({ group, ...row }, position) => ({
  ...row,
  skillId: idAt(position),
  sourceType: sourceTypes[group],
}));

const ofSource = (sourceType: string) => seeded.filter((skill) => skill.sourceType === sourceType);

const introOf = ({ nameCn, nameEn, descriptionCn, descriptionEn }: (typeof seeded)[number]) => ({
  introCn: `**${nameCn}**\n\n${descriptionCn}。\n\n1. 说出公司、行业或组合\n2. 需要时附上文件\n3. 几分钟后得到结论和依据`,
  introEn: `**${nameEn}**\n\n${descriptionEn}.\n\n1. Name a company, an industry or a portfolio\n2. Attach files if you have any\n3. Get the verdict and what it rests on`,
});

/** Two of three show what they can do: by a conversation that can be read, and by one to begin oneself. */
const casesOf = ({ nameCn, nameEn }: (typeof seeded)[number], position: number) => {
  if (position % 3 === 2) return [];
  return [
    {
      ...sharedCases[position % sharedCases.length],
      answerCn: '先给结论，再列三条依据和一个需要继续跟踪的风险。',
      answerEn: 'The verdict first, then three reasons and one risk to keep an eye on.',
    },
    {
      questionCn: `用${nameCn}看看贵州茅台`,
      questionEn: `Run “${nameEn}” on Kweichow Moutai`,
      answerCn: '几分钟后得到一页结论，数据都带出处。',
      answerEn: 'One page a few minutes later, with a source for every figure.',
    },
  ];
};

const official: readonly Skill[] = ofSource('official');
const internal: readonly Skill[] = ofSource('internal');
const community: readonly Skill[] = [
  ...ofSource('community'),
  ...communitySkills.map((row, place) => ({
    ...row,
    skillId: idAt(seeded.length + place),
    sourceType: 'community',
  })),
]
  .slice(0, COMMUNITY_SIZE)
  .map((skill, position) => ({
    ...skill,
    ...introOf(skill),
    communitySkillId: idAt(position, COMMUNITY_IDS),
    cases: casesOf(skill, position),
    hotScore: 2_000 - position * 13,
  }));

const common = [...official, ...community, ...internal];

/** What somebody has made, switched on, voted for and passed on. */
interface Shelf {
  created: Skill[];
  enabled: Set<string>;
  votes: Set<string>;
}

const shelves = new Map<string, Shelf>();
/** Under which id a skill was passed on. */
const shares = new Map<string, Skill>();
let made = 0;

/** Nobody, as in a scheduled run, has an empty one. */
const shelfOf = (userId: string): Shelf =>
  shelves.get(userId) ?? { created: [], enabled: new Set(), votes: new Set() };

export function resetSkills(): void {
  made = 0;
  shares.clear();
  const [first, ...others] = users;
  for (const { userid } of others) shelves.set(userid, { created: [], enabled: new Set(), votes: new Set() });
  shelves.set(first.userid, {
    created: ofSource('user').map((skill) => ({ ...skill })),
    enabled: new Set(seeded.map(({ skillId }) => skillId)),
    votes: new Set(),
  });
}

resetSkills();

export type ShownSkill = Skill & { isEnabled: boolean };

/** What the user sees under one source, newest or hottest first. */
export function skillsOf(userId: string, sourceType: string): ShownSkill[] {
  const { created, enabled } = shelfOf(userId);
  const lists: Record<string, readonly Skill[]> = { user: created, official, community, internal };
  const votes = (id: string) => [...shelves.values()].filter((shelf) => shelf.votes.has(id)).length;
  return lists[sourceType].map(({ hotScore, ...skill }) => ({
    ...skill,
    ...(hotScore !== undefined && { hotScore: hotScore + votes(skill.skillId) }),
    isEnabled: enabled.has(skill.skillId),
  }));
}

const isKnownAs = (id: string) => (skill: Skill) => skill.skillId === id || skill.communitySkillId === id;

/** By its own id, by that of the community, or by that under which somebody has passed it on. */
export function findSkill(userId: string, id: string): Skill | undefined {
  const known = [...shelfOf(userId).created, ...common].find(isKnownAs(id));
  const passedOn = shares.get(id);
  if (known || !passedOn) return known;
  return findSkill(userId, passedOn.skillId) ?? { ...passedOn, sourceType: 'shared' };
}

export function switchSkill(userId: string, skillId: string, enabled: boolean): boolean {
  const shelf = shelfOf(userId);
  if (![...shelf.created, ...common].some((skill) => skill.skillId === skillId)) return false;
  if (enabled) shelf.enabled.add(skillId);
  else shelf.enabled.delete(skillId);
  return true;
}

/** Only one's own; others keep what was passed on to them. */
export function removeSkill(userId: string, skillId: string): boolean {
  const shelf = shelfOf(userId);
  const place = shelf.created.findIndex((skill) => skill.skillId === skillId);
  if (place < 0) return false;
  shelf.created.splice(place, 1);
  shelf.enabled.delete(skillId);
  return true;
}

/** Gives the id under which others find it, the same each time. */
export function passOnSkill(userId: string, skillId: string): string | undefined {
  const skill = findSkill(userId, skillId);
  if (!skill) return undefined;
  const [known] = [...shares].find(([, one]) => one.skillId === skill.skillId) ?? [];
  const shareId = known ?? idAt(shares.size, SHARE_IDS);
  shares.set(shareId, skill);
  return shareId;
}

export function voteForSkill(userId: string, skillId: string, isVoted: boolean): boolean {
  const { votes } = shelfOf(userId);
  if (!findSkill(userId, skillId)?.communitySkillId) return false;
  if (isVoted) votes.add(skillId);
  else votes.delete(skillId);
  return true;
}

export type SkillTexts = Pick<Skill, 'nameCn' | 'nameEn' | 'descriptionCn' | 'descriptionEn' | 'steps'>;

/** A new skill is switched on at once. */
export function makeSkill(userId: string, texts: SkillTexts): Skill {
  made += 1;
  const skill = {
    ...texts,
    skillId: idAt(seeded.length + communitySkills.length + made),
    sourceType: 'user',
  };
  const shelf = shelfOf(userId);
  shelf.created.unshift(skill);
  shelf.enabled.add(skill.skillId);
  return skill;
}

/** Undefined when it isn't the user's to change. */
export function changeSkill(userId: string, skillId: string, texts: Partial<SkillTexts>): Skill | undefined {
  const skill = shelfOf(userId).created.find((one) => one.skillId === skillId);
  return skill && Object.assign(skill, texts);
}

/** Exactly so many are on for a user, to try out how screens bear it. False when there aren't as many. */
export function switchOnSkills(userId: string, count: number): boolean {
  const shelf = shelfOf(userId);
  const all = [...shelf.created, ...common];
  if (count > all.length) return false;
  shelf.enabled = new Set(all.slice(0, count).map(({ skillId }) => skillId));
  return true;
}
