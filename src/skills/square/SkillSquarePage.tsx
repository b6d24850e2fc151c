/*
 * Draws the square from the state held in the shared context: the active tab, the filter, the
 * lists and the scroll offsets. A search flows from the field through `setKeyword` into that
 * context, which hands back the narrowed list, and choosing a tab goes the same way. The outer
 * component puts a header around the lists unless they are embedded in another screen, and it also
 * answers a link that asks for a new skill.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate, useSearchParams } from 'react-router';
import { useLeavePage } from '~/app/host/navigation/useLeavePage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { setPageTitle } from '~/app/host/page/setPageTitle';
import { useAccountScope } from '~/app/net/useAccountScope';
import { createSkillInChat } from '~/chat/skills/openSkillChat';
import { SearchField } from '~/ui/controls/SearchField';
import { Tabs } from '~/ui/controls/Tabs';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { Icon } from '~/ui/icons/Icon';
import { CategoryFilter } from './CategoryFilter';
import { EnabledSkillsList } from './EnabledSkillsList';
import { SkillPages } from './SkillPages';
import { useSkillSquare } from './SkillSquareContext';
import './SkillSquarePage.css';

/**
 * Takes the focus from the field once the list is dragged, so that an on-screen keyboard gives
 * back its room.
 */
const leaveField = () => {
  if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur();
};

/** The lists of the square, below its tabs or those of the screen around it. */
function SkillSquareLists() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const square = useSkillSquare();
  const { activeKey, activeList, keyword, scrollTopByTabRef } = square;
  // What is being typed stays here and reaches the lists only through `onSearch`. It starts from
  // the kept keyword, so a newly mounted page shows the words that its list is filtered by.
  const [text, setText] = useState(keyword);
  const scroller = useRef<HTMLDivElement>(null);
  // All tabs share one scrolling element, which would otherwise keep the offset of the tab before.
  // A layout effect sets it ahead of painting, so no wrong position flashes up; a tab without a
  // stored offset starts at 0.
  useLayoutEffect(() => {
    if (scroller.current) scroller.current.scrollTop = scrollTopByTabRef.current[activeKey] ?? 0;
  }, [activeKey, scrollTopByTabRef]);

  return (
    <div className="orvex-skill-square-page">
      {!square.embedded && (
        <Tabs
          className="orvex-skill-tabs"
          label={t('SkillSquareTitle')}
          tabs={square.tabItems}
          chosen={activeKey}
          onChoose={square.setActiveKey}
        />
      )}
      <div className="orvex-skill-toolbar">
        <SearchField
          label={t('SkillSearchPlaceholder')}
          value={text}
          onChange={setText}
          onSearch={square.setKeyword}
        />
        {activeList && <CategoryFilter />}
      </div>
      <div
        ref={scroller}
        className="orvex-skill-square-scroll"
        onTouchMove={leaveField}
        onScroll={({ currentTarget }) => {
          // Kept in a ref, so scrolling draws nothing anew.
          scrollTopByTabRef.current[activeKey] = currentTarget.scrollTop;
        }}
      >
        {activeKey !== 'enabled' && activeList ? (
          <>
            <button
              type="button"
              className="orvex-skill-create-card"
              onClick={() => createSkillInChat(navigate)}
            >
              <span className="orvex-skill-create-card__text">
                <strong>{t('CreateSkill')}</strong>
                {t('SkillCreateCardDesc')}
              </span>
              <Icon name="add" />
            </button>
            <SkillPages key={activeKey} of={activeList} source={activeKey} />
          </>
        ) : (
          <EnabledSkillsList />
        )}
      </div>
    </div>
  );
}

/** Where people find skills, switch them on and keep their own. */
export function SkillSquarePage() {
  const { t } = useTranslation();
  const { embedded } = useSkillSquare();
  const { scope } = useAccountScope();
  const navigate = useNavigate();
  const [query] = useSearchParams();
  const isFromMenu = query.get('orvexMenuShortcut') === '1';
  const leavePage = useLeavePage();
  const stepBack = useStepBack();
  const title = t('SkillSquareTitle');
  useEffect(() => {
    if (!embedded) setPageTitle(title);
  }, [embedded, title]);

  const wantsNewSkill = query.get('create') === '1';
  // The effect can run again while the address still says `create=1`, for instance when `navigate`
  // changes. The flag is set before the call, so one mount begins at most one skill.
  const isCreating = useRef(false);
  useEffect(() => {
    if (!wantsNewSkill || isCreating.current) return;
    isCreating.current = true;
    // The way back leads past the square, which would begin another one.
    if (createSkillInChat(navigate, true)) void navigate('/skillSquare', { replace: true });
  }, [wantsNewSkill, navigate]);

  // The words in the field are the user's, too.
  const lists = <SkillSquareLists key={scope.epoch} />;
  if (embedded) return lists;
  return (
    <HeaderPage
      title={title}
      onBack={isFromMenu ? leavePage : stepBack}
      nativeMode={isFromMenu ? 'full' : 'title'}
    >
      {lists}
    </HeaderPage>
  );
}
