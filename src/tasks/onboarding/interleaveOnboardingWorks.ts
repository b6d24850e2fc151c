import { parseQuestionSegments } from '~/chat/tags/codec/parseQuestionSegments';
import type { OnboardingWork, WorkType } from './onboardingApi';

/** A prepared question with the kind of work that it belongs to; positions count from 1. */
export interface GuideWork extends OnboardingWork, WorkType {
  typeIndex: number;
}

interface WorkGroup {
  type: WorkType;
  typeIndex: number;
  works: OnboardingWork[];
}

const saysSomething = ({ displayText }: OnboardingWork) =>
  parseQuestionSegments(displayText).some(
    (segment) => segment.type === 'stock' || (segment.type === 'text' && segment.text.trim()),
  );

/** One list of all questions, each once: every kind keeps its own order, while the kinds take turns at random. */
export function interleaveOnboardingWorks(
  groups: WorkGroup[],
  random: () => number = Math.random,
): GuideWork[] {
  const seen = new Set<string>();
  const isNew = ({ variantId, variantKey }: OnboardingWork) => {
    const key = variantId > 0 ? `id:${variantId}` : variantKey;
    return !seen.has(key) && !!seen.add(key);
  };
  let left = groups.map(({ type, typeIndex, works }) =>
    works
      .filter((work) => saysSomething(work) && isNew(work))
      .map((work) => ({ ...work, ...type, typeIndex })),
  );
  const mixed: GuideWork[] = [];
  for (;;) {
    left = left.filter((works) => works.length);
    if (!left.length) return mixed;
    mixed.push(left[Math.floor(random() * left.length)].shift()!);
  }
}
