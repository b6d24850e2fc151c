import { recordsOf, textOf } from '~/app/base/records/read';
import type { ExpertMeta } from '~/chat/engine/protocol/AgentDescriptor';
import type { Expert } from '~/chat/experts/expertRecords';

/** How an expert presents itself on its home. */
export interface ExpertProfile {
  canonicalName: string;
  name: string;
  alias: string;
  description: string;
  capability: string;
  identity: string;
  icon: string;
  sampleQuestions: string[];
}

const firstText = (...values: unknown[]) => values.map(textOf).find(Boolean) ?? '';
const keyOf = ({ canonicalName, name }: Partial<ExpertMeta>) => textOf(canonicalName) || textOf(name);

interface ActiveExpert {
  experts?: Expert[];
  activeSubAgent?: string | null;
  selectedExpertMeta?: ExpertMeta | null;
  locale?: string;
}

/** The expert that a new conversation talks to: from the directory, else as it was chosen. */
export function resolveActiveExpert({
  experts = [],
  activeSubAgent,
  selectedExpertMeta,
  locale = 'zh-CN',
}: ActiveExpert): ExpertProfile | undefined {
  const canonicalName = textOf(activeSubAgent);
  if (!canonicalName) return undefined;
  const expert = experts.find((one) => textOf(one.canonicalName || one.name) === canonicalName);
  if (!expert) {
    if (!selectedExpertMeta || keyOf(selectedExpertMeta) !== canonicalName) return undefined;
    const { name, alias, description, capability, identity, icon, sampleQuestions } = selectedExpertMeta;
    return {
      canonicalName,
      name: firstText(name, alias, canonicalName),
      alias: textOf(alias),
      description: textOf(description),
      capability: textOf(capability),
      identity: textOf(identity),
      icon: textOf(icon),
      sampleQuestions: sampleQuestions ?? [],
    };
  }
  // A language without texts may be missing or null.
  const chinese = expert.raw.displayFields?.zh_CN ?? {};
  const english = expert.raw.displayFields?.en_US ?? {};
  const [own, other] = locale === 'en-US' ? [english, chinese] : [chinese, english];
  const questionsOf = ({ link }: typeof own) =>
    recordsOf(link)
      .map(({ question }) => textOf(question))
      .filter(Boolean);
  const ownQuestions = questionsOf(own);
  return {
    canonicalName,
    name: firstText(expert.name, own.name, other.name, canonicalName),
    alias: firstText(expert.alias, own.nickName, other.nickName),
    description: firstText(expert.description, own.description, other.description),
    capability: firstText(expert.capability, own.capability, other.capability),
    identity: firstText(expert.identity, own.identity, other.identity),
    icon: firstText(expert.icon, own.icon, other.icon),
    sampleQuestions: ownQuestions.length > 0 ? ownQuestions : questionsOf(other),
  };
}
