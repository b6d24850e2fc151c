/*
 * Makes a catalogue of skills out of a table and one number, and serves it in pages by group or
 * skill by skill. The count is the only state: each request builds the skills anew, and since a
 * skill follows from its position alone, its id and names stay the same from one request to the
 * next. /local/skills sets the count, below the table's length or beyond it.
 */
import { Reply, signedIn, type Call, type Service } from '../service';
import { skillTable, type SkillGroup } from '../skills/skillTable';

interface Skill {
  /** 18 digits, more than a number of the page's language can hold. */
  skillId: string;
  nameCn: string;
  nameEn: string;
  descriptionCn: string;
  descriptionEn: string;
  sourceType: string;
  isEnabled: boolean;
}

/**
 * A bigint, because the sums in skillAt have to be exact to the last digit.
 */
const FIRST_ID = 198_000_000_000_000_000n;
const PAGE_SIZE = 200;

const groups: Record<SkillGroup, { field: string; sourceType: string }> = {
  created: { field: 'created', sourceType: 'user' },
  official: { field: 'unlocked', sourceType: 'official' },
  community: { field: 'unlockedCommunity', sourceType: 'community' },
  internal: { field: 'unlockedInternal', sourceType: 'internal' },
};

/** For trying out how the pickers bear a full catalogue. */
let count = skillTable.length;

/** Beyond the table the same skills come again, for one industry each. */
const industries =
  '银行,Banks;白酒,Liquor;半导体,Semiconductors;医药,Pharma;新能源,New energy;券商,Brokers;地产,Property'
    .split(';')
    .map((pair) => pair.split(','));

/**
 * The remainder picks the row and the quotient the round. With a table of 10 rows, position 23 is
 * row 3 in round 2, so its name gets the industry at index 2. Round 0 shows the table unchanged.
 * Ids lie 7,919 apart: position 2 has 198000000000015838.
 */
function skillAt(position: number): Skill & { group: SkillGroup } {
  const row = skillTable[position % skillTable.length];
  const round = Math.floor(position / skillTable.length);
  const [zh, en] = industries[round % industries.length];
  // Rounds 1 to 7 use each of the seven industries once, index 0 coming last. From round 8 on they
  // repeat, and the round's number, here " 8", keeps the names apart.
  const mark = round > industries.length ? ` ${round}` : '';
  return {
    ...row,
    ...(round > 0 && {
      nameCn: `${zh}${row.nameCn}${mark}`,
      nameEn: `${row.nameEn}: ${en.toLowerCase()}${mark}`,
    }),
    skillId: `${FIRST_ID + BigInt(position) * 7_919n}`,
    sourceType: groups[row.group].sourceType,
    isEnabled: true,
  };
}

const allSkills = () => Array.from({ length: count }, (_, position) => skillAt(position));

/** Ids travel as numbers, as the service's own language writes them. */
const withNumberIds = (reply: object) =>
  new Reply(200, JSON.stringify(reply).replace(/("skillId":)"(\d+)"/g, '$1$2'), {
    'content-type': 'application/json; charset=utf-8',
  });

/**
 * The same page number and size apply to each group, while total counts the whole group, so a
 * short group can have an empty page where a longer one still has skills.
 */
function enabledSkills({ body }: Call) {
  const { current = 1, pageSize = PAGE_SIZE } = Object(body) as { current?: number; pageSize?: number };
  const skills = allSkills();
  const pages = Object.entries(groups).map(([name, { field }]) => {
    // The group serves only for sorting the skills into fields and is taken out before they are
    // sent.
    const own = skills.filter(({ group }) => group === name).map(({ group: _group, ...skill }) => skill);
    const data = own.slice((current - 1) * pageSize, current * pageSize);
    return [field, { data, total: own.length, current, pageSize }];
  });
  return withNumberIds({ code: 0, success: true, data: Object.fromEntries(pages) });
}

export const service: Service = {
  routes: {
    'POST /api/skills/my-enabled-skills': signedIn(enabledSkills),
    'GET /api/skills/enabled/:id': signedIn(({ params }) => {
      // The ids are compared as text; turned into a number, one of this size would lose its last
      // digits.
      const skill = allSkills().find(({ skillId }) => skillId === params.id);
      if (!skill) return new Reply(404, { code: 404, success: false, message: 'There is no such skill.' });
      const { group: _group, ...data } = skill;
      return withNumberIds({ code: 0, success: true, data });
    }),
    'POST /local/skills': ({ body }) => {
      const { count: wanted } = Object(body) as { count?: unknown };
      // Number.isInteger is false for text, so "5" is refused. 0 is allowed and empties the
      // catalogue.
      if (!Number.isInteger(wanted) || Number(wanted) < 0)
        return new Reply(400, { message: 'count says how many skills are enabled' });
      count = Number(wanted);
      return new Reply(204);
    },
  },
  reset: () => {
    count = skillTable.length;
  },
};
