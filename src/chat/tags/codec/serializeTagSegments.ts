import { expertSendName } from './expertTags';
import { stockFromTag, stockTagText } from './stockTags';
import type { TagRecord, TagSegment } from './TagSegment';
import { isEnglishLocale, normalizeSegmentText, tagTextOf } from './tagTexts';

/** A skill's name in the user's language, else in the other one. */
function skillTagLabel(tag: TagRecord, locale: string): string {
  const chinese = tagTextOf(tag.nameCn ?? tag.payload?.nameCn);
  const english = tagTextOf(tag.nameEn ?? tag.payload?.nameEn);
  const names = isEnglishLocale(locale) ? [english, chinese] : [chinese, english];
  return names.find(Boolean) ?? tagTextOf(tag.label ?? tag.skillId ?? tag.id);
}

export function tagText(tag: TagRecord, locale = 'zh-CN'): string {
  switch (tag.type) {
    case 'skill': {
      const name = skillTagLabel(tag, locale);
      return isEnglishLocale(locale) ? `{skill:${name}}` : `{技能：${name}}`;
    }
    case 'stock':
      return stockTagText(stockFromTag(tag));
    case 'expert':
      return `{@${expertSendName(tag)}}`;
    default:
      return `{${tag.label ?? ''}}`;
  }
}

/** The question as it travels to the agent. */
export const serializeTagSegments = (segments: TagSegment[] = [], locale = 'zh-CN'): string =>
  segments
    .map((segment) =>
      segment.type === 'tag' ? tagText(segment.tag, locale) : normalizeSegmentText(segment.content),
    )
    .join('');
