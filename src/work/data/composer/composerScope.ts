/*
 * Matches what a message or an earlier choice names against the skills and experts that a project
 * offers. Tags in the text are parsed to names, and each name has to lead to exactly one enabled
 * item; the rest are reported as unavailable or ambiguous. Earlier choices are looked up by key
 * instead and replaced by the project's present records. Experts come from one list of options in
 * both cases.
 */
import { type ComposerExpert, expertKey, type ProjectScope } from '~/chat/composer/pickers/ProjectScope';
import type { SelectedSecurity } from '~/chat/engine/store/A2AState';
import type { Skill } from '~/chat/skills/skillRecords';
import { extractInlineSkills } from '~/chat/tags/codec/extractInlineSkills';
import { expertSendName } from '~/chat/tags/codec/expertTags';
import { parseTagSegments } from '~/chat/tags/codec/parseTagSegments';
import { stockFromTag } from '~/chat/tags/codec/stockTags';

type Scope = Pick<ProjectScope, 'skills' | 'experts' | 'fixedExpert' | 'primaryExpertOptions'>;

/**
 * For a repeated key the Map keeps the first place but the last item: [a1, b, a2] with a1 and a2
 * under one key gives [a2, b].
 */
const oncePer = <Item>(items: readonly Item[], keyOf: (item: Item) => string): Item[] => [
  ...new Map(items.map((item) => [keyOf(item), item])).values(),
];

/** Who may lead a message. */
export const scopeExpertOptions = ({ primaryExpertOptions, fixedExpert, experts = [] }: Scope) =>
  oncePer(
    (primaryExpertOptions ?? [fixedExpert, ...experts]).filter((expert) => !!expert),
    expertKey,
  );

/**
 * A key that fits nobody isn't an error: the fixed expert steps in, then the first option. The
 * result is undefined only when there is neither.
 */
export function findScopeExpert(scope: Scope, key: string | undefined): ComposerExpert | undefined {
  const options = scopeExpertOptions(scope);
  return options.find((expert) => expertKey(expert) === key) ?? scope.fixedExpert ?? options[0];
}

/**
 * An item without the field counts as enabled; only an explicit false turns it off.
 */
const isEnabled = (item: object) => !('enabled' in item && item.enabled === false);

interface Resolution<Item> {
  found: Item[];
  unavailable: string[];
  ambiguous: string[];
}

/** Exactly one thing may answer to a name. */
function resolve<Item>(names: readonly string[], find: (name: string) => Item[]): Resolution<Item> {
  const result: Resolution<Item> = { found: [], unavailable: [], ambiguous: [] };
  for (const name of names) {
    // One match is found, none makes the name unavailable, two or more make it ambiguous. A name
    // given twice is looked up and reported twice.
    const matches = find(name);
    if (matches.length === 1) result.found.push(matches[0]);
    else (matches.length ? result.ambiguous : result.unavailable).push(name);
  }
  return result;
}

const skillKey = ({ skillId }: Skill) => String(skillId);

export interface InlineTags {
  skills: Skill[];
  stocks: SelectedSecurity[];
  experts: ComposerExpert[];
  hasSkills: boolean;
  hasExperts: boolean;
  valid: boolean;
  unavailable: string[];
  ambiguous: string[];
  unavailableExperts: string[];
  ambiguousExperts: string[];
}

/** What the tags among the words of a message stand for in this project. */
export function resolveInlineTags(text: string, scope: Scope = {}): InlineTags {
  const tags = parseTagSegments(text, { includeExperts: true }).flatMap((segment) =>
    segment.type === 'tag' ? segment.tag : [],
  );
  const skillNames = extractInlineSkills(text).skills.map(({ nameCn }) => String(nameCn).trim());
  const expertNames = tags.filter(({ type }) => type === 'expert').map((tag) => expertSendName(tag));
  const skills = resolve(skillNames, (name) => {
    const named = (scope.skills ?? []).filter(({ nameCn, nameEn }) =>
      [nameCn, nameEn].some((one) => one?.trim() === name),
    );
    // Skills that are off go before the matches are counted, so a disabled namesake doesn't make a
    // name ambiguous, and neither does one skill listed twice. If all of them are off, the name is
    // unavailable.
    return oncePer(named.filter(isEnabled), skillKey);
  });
  // Experts answer only to their `sendName`, not to a display name.
  const experts = resolve(expertNames, (name) =>
    scopeExpertOptions(scope).filter((expert) => isEnabled(expert) && expert.sendName?.trim() === name),
  );
  // Stocks aren't checked against the project, so they have no part in `valid`. A null
  // `securityType` becomes undefined to suit the type.
  const stocks = tags
    .filter(({ type }) => type === 'stock')
    .map((tag) => stockFromTag(tag))
    .map(({ securityType, ...stock }) => ({ ...stock, securityType: securityType ?? undefined }));
  return {
    skills: oncePer(skills.found, skillKey),
    stocks: oncePer(stocks, ({ code, name }) => code || name),
    experts: oncePer(experts.found, expertKey),
    hasSkills: skillNames.length > 0,
    hasExperts: expertNames.length > 0,
    valid: [skills, experts].every(({ unavailable, ambiguous }) => !unavailable.length && !ambiguous.length),
    unavailable: skills.unavailable,
    ambiguous: skills.ambiguous,
    unavailableExperts: experts.unavailable,
    ambiguousExperts: experts.ambiguous,
  };
}

/** What was chosen earlier, as the project offers it now. */
export function revalidateScopeSelection(
  scope: Scope,
  chosenSkills: readonly Pick<Skill, 'skillId'>[] = [],
  chosenExperts: readonly ComposerExpert[] = [],
) {
  const options = scopeExpertOptions(scope);
  // Ids are compared as strings, so 7 and "7" are the same skill. What the project no longer has
  // drops out.
  const skills = chosenSkills.flatMap(
    (chosen) => scope.skills?.find((one) => skillKey(one) === String(chosen.skillId)) ?? [],
  );
  const experts = chosenExperts.flatMap(
    (chosen) => options.find((one) => expertKey(one) === expertKey(chosen)) ?? [],
  );
  // Every choice yields one record or none, so equal lengths mean that nothing was lost.
  const valid = skills.length === chosenSkills.length && experts.length === chosenExperts.length;
  return { skills, experts, valid };
}
