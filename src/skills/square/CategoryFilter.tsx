import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import './CategoryFilter.css';
import { useSkillSquare } from './SkillSquareContext';
import { useCategoryText } from './useCategoryText';

/** Narrows a list to some kinds of skills, at once with each tap. */
export function CategoryFilter() {
  const { t } = useTranslation();
  const categoryText = useCategoryText();
  const { skillCategoryOptions, categoryIds, setCategoryIds } = useSkillSquare();
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  const toggle = (id: string) =>
    setCategoryIds(categoryIds.includes(id) ? categoryIds.filter((one) => one !== id) : [...categoryIds, id]);
  const count = categoryIds.length;
  return (
    <>
      <button
        type="button"
        className={`orvex-skill-filter-trigger${count > 0 ? ' has-selection' : ''}`}
        aria-haspopup="dialog"
        onClick={() => setIsOpen(true)}
      >
        {count > 0 ? (
          <span className="orvex-skill-filter-trigger__count">{count}</span>
        ) : (
          <Icon name="sliders" size={16} />
        )}
        {t('skills.filter.button')}
      </button>
      <BottomSheet
        title={t('skills.filter.title')}
        visible={isOpen}
        onClose={close}
        className="orvex-skill-filter-popup"
      >
        <SheetHeading title={t('skills.filter.title')} closeLabel={t('sheet.close')} onClose={close} />
        <div className="orvex-skill-filter-chips">
          {skillCategoryOptions.map((option) => {
            const isChosen = categoryIds.includes(option.id);
            return (
              <button
                type="button"
                key={option.id}
                aria-pressed={isChosen}
                className={`orvex-skill-filter-chip${isChosen ? ' active' : ''}`}
                onClick={() => toggle(option.id)}
              >
                {categoryText(option)}
              </button>
            );
          })}
        </div>
      </BottomSheet>
    </>
  );
}
