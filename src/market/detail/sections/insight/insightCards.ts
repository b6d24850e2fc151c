/*
 * Turns two kinds of service replies into cards of one shape, in the order in which they show.
 * Lists of cards go through parseInsightCards, which reads each record with cardOf and sorts the
 * result. The investment thesis goes through mergeThesisCard: payloadOf finds the record that
 * holds it, contentText digs out the text, thesisLines splits it, and cardOf builds the card
 * before the list is sorted again. Cards that are passed in are not changed in place.
 */
import { isRecord, listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import { categoryOrderOf, isThesis } from './opportunityCategories';

interface InsightLine {
  keyword: string;
  conclusion: string;
}

/** An opportunity, a risk or an event, in a sentence or a few. */
export interface InsightCard extends InsightLine {
  /** Within its category, lowest first. */
  priority: number | null;
  tagNo: string;
  tag: string;
  displayTag: string;
  badge: string;
  /** Opens the full text. */
  detailId: string;
  date: string;
  publishedAt: string;
  detailItems: InsightLine[];
}

/**
 * Counted before blank or malformed entries are dropped, so fewer may remain. The lines of a
 * thesis pass through cardOf too and meet the same limit.
 */
const MOST_LINES = 50;

const stringOf = (value: unknown) => (typeof value === 'string' ? value : '');

const lineOf = (entry: unknown): InsightLine => {
  const { keyword, title, conclusion, content } = recordOf(entry);
  return {
    keyword: stringOf(keyword) || stringOf(title),
    conclusion: stringOf(conclusion) || stringOf(content),
  };
};

export const hasWords = ({ keyword, conclusion }: InsightLine): boolean =>
  Boolean(keyword.trim() || conclusion.trim());

/**
 * Takes raw entries and finished cards alike, since mergeThesisCard sends one back through it.
 * Just keyword and conclusion go to lineOf, so a card's title or content does not stand in for
 * them.
 */
const cardOf = (entry: Record<string, unknown>): InsightCard => ({
  ...lineOf({ keyword: entry.keyword, conclusion: entry.conclusion }),
  priority: numberOf(entry.priority) ?? null,
  tagNo: textOf(numberOf(entry.tagNo)) || textOf(entry.tagNo),
  tag: stringOf(entry.tag),
  displayTag: stringOf(entry.displayTag),
  badge: stringOf(entry.badge),
  detailId: stringOf(entry.detailId),
  date: textOf(entry.date),
  publishedAt: stringOf(entry.publishedAt),
  detailItems: listOf(entry.detailItems).slice(0, MOST_LINES).filter(isRecord).map(lineOf).filter(hasWords),
});

/** By category, then by priority, else as they came. */
const sorted = (cards: InsightCard[]) =>
  [...cards].sort(
    (one, other) =>
      categoryOrderOf(one) - categoryOrderOf(other) ||
      Math.trunc(one.priority ?? 0) - Math.trunc(other.priority ?? 0),
  );

/**
 * A missing priority counts as 0 and goes ahead of 1; 1.2 and 1.9 both count as 1 and keep the
 * order in which they came.
 */
export const parseInsightCards = (reply: unknown): InsightCard[] =>
  sorted(listOf(recordOf(reply).data).filter(isRecord).map(cardOf));

/** Some texts are JSON, and some of those once more. */
function unpacked(value: unknown): unknown {
  let content = value;
  // Stops at a value that is no longer text, at text that does not parse, or after four layers.
  // Plain prose fails on the first round and comes back unchanged.
  for (let layer = 0; layer < 4 && typeof content === 'string'; layer += 1) {
    try {
      content = JSON.parse(content);
    } catch {
      break;
    }
  }
  return content;
}

function payloadOf(reply: unknown): Record<string, unknown> | null {
  const answer = unpacked(reply);
  if (!isRecord(answer)) return null;
  const { status, code, retCode } = answer;
  // A field that is absent does not count against the reply, but each one that is present must
  // report success.
  const isGood =
    (status === undefined || textOf(status).toUpperCase() === 'SUCCESS') &&
    (code === undefined || [0, 200].includes(numberOf(code) ?? -1)) &&
    (retCode === undefined || numberOf(retCode) === 0);
  if (!isGood) return null;
  const result = unpacked(answer.result);
  const [first] = listOf(unpacked(isRecord(result) ? result.data : answer.data));
  if (isRecord(first)) return first;
  return 'content' in answer || 'title' in answer ? answer : null;
}

/** A text that was cut off within its JSON still tells what it had to tell. */
function cutOffContent(text: string): string {
  const start = text.indexOf(':', text.indexOf('"content"'));
  if (start < 0) return '';
  const end = text.indexOf('"contentTag"', start);
  // The comma must go before the quotes, as it stands outside them: "a: b", becomes "a: b" and
  // then a: b.
  return text
    .slice(start + 1, end < 0 ? -1 : end)
    .trim()
    .replace(/[,\s]+$/, '')
    .replace(/^"+|"+$/g, '');
}

function contentText(value: unknown, depth = 0): string {
  const content = unpacked(value);
  if (depth >= 5) return '';
  if (isRecord(content)) return contentText(content.content, depth + 1);
  if (typeof content !== 'string') return '';
  const text = content.trim();
  return text.startsWith('{') && text.includes('"content"') ? cutOffContent(text) : text;
}

const THESIS = '投资逻辑';

function thesisLines(payload: Record<string, unknown>, known: InsightCard | undefined): InsightLine[] {
  const otherwise = known?.keyword || THESIS;
  const lines = contentText(payload.content)
    .split(/\r?\n/)
    .map((line) => line.trim().replace(/^[-*•]+\s*/, ''))
    .filter(Boolean)
    .map((line) => {
      // A full-width colon wins even when a plain one comes earlier, so 3:1：x splits into 3:1 and
      // x.
      const colon = line.includes('：') ? line.indexOf('：') : line.indexOf(':');
      return colon < 0
        ? { keyword: otherwise, conclusion: line }
        : { keyword: line.slice(0, colon).trim(), conclusion: line.slice(colon + 1).trim() };
    });
  const [title, abstract] = [textOf(payload.title), textOf(payload.abstract)];
  if (lines.length || !(title || abstract)) return lines;
  return [{ keyword: title || otherwise, conclusion: abstract || (known?.conclusion ?? '') }];
}

/** Why one would hold the share comes from elsewhere, and joins the card of that name. */
export function mergeThesisCard(cards: InsightCard[], reply: unknown): InsightCard[] {
  const payload = payloadOf(reply);
  const known = cards.find(isThesis);
  const detailItems = payload ? thesisLines(payload, known) : [];
  if (!detailItems.length) return cards;
  const [first] = detailItems;
  // The fields after the spread win over those of the known card. Number 10 lets isThesis find the
  // card again, and a priority of null or 0 becomes 2.
  const thesis = cardOf({
    ...known,
    tagNo: '10',
    tag: THESIS,
    priority: known?.priority || 2,
    keyword: known?.keyword || first.keyword,
    conclusion: known?.conclusion || first.conclusion,
    detailItems,
  });
  return sorted([...cards.filter((card) => card !== known), thesis]);
}
