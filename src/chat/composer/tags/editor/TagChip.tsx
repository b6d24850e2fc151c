import { memo } from 'react';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { expertSendName } from '~/chat/tags/codec/expertTags';
import type { TagRecord } from '~/chat/tags/codec/TagSegment';
import { isEnglishLocale } from '~/chat/tags/codec/tagTexts';
import { SkillTag } from '~/chat/tags/SkillTag';
import { StockTag } from '~/chat/tags/StockTag';
import { Icon } from '~/ui/icons/Icon';
import type { Chip } from './chips';
import type { ChipOptions } from './TagInputProps';
import './StockTemplateInput.css';

interface ChipContentProps extends Pick<ChipOptions, 'stockDisplayByCode' | 'expertOptions'> {
  record: TagRecord;
}

function ChipContent({ record, stockDisplayByCode, expertOptions }: ChipContentProps) {
  const { type, label, payload } = record;
  if (type === 'stock') {
    const display = stockDisplayByCode?.[payload?.code ?? ''];
    const securityType = payload?.securityType || display?.securityType;
    // A tag read from a text has no category but "other".
    const securityCategory = payload?.securityType ? payload.securityCategory : display?.securityCategory;
    return <StockTag stock={{ name: label, ...payload, securityType, securityCategory }} />;
  }
  if (type === 'expert') {
    const sendName = expertSendName(record);
    const expert = expertOptions?.find((option) => option.sendName === sendName) ?? payload;
    const name = expert?.name || label;
    return (
      <span className="orvex-expert-inline-tag" title={name}>
        <AvatarImage className="orvex-expert-inline-tag__avatar" src={expert?.icon} name={name} />
        <span className="orvex-skill-tag-text">{name}</span>
      </span>
    );
  }
  return <SkillTag skill={payload ?? record} />;
}

interface TagChipProps extends Omit<ChipContentProps, 'record'> {
  chip: Chip;
  /** Gives the chip a close button. */
  onClose?: (element: HTMLElement) => void;
  disabled: boolean;
  language: string;
}

const KINDS: Partial<Record<string, string>> = { skill: '技能', stock: '标的', expert: '专家' };

/** Stays as it is while the text around it changes. */
export const TagChip = memo(function TagChip({
  chip,
  onClose,
  disabled,
  language,
  ...display
}: TagChipProps) {
  const { type, label, id } = chip.record;
  const content = <ChipContent {...display} record={chip.record} />;
  const kind = KINDS[type];
  if (!onClose || !kind) return content;
  const name = label || id;
  return (
    <span className={`orvex-composer-inline-tag is-${type}`}>
      {content}
      <button
        type="button"
        className="orvex-composer-inline-tag__close"
        aria-label={isEnglishLocale(language) ? `Remove ${type} ${name}` : `移除${kind} ${name}`}
        disabled={disabled}
        // The editor keeps the focus.
        onMouseDown={(event) => event.preventDefault()}
        onClick={() => onClose(chip.element)}
      >
        <Icon name="close" size={14} />
      </button>
    </span>
  );
});
