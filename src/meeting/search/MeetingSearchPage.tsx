import { useCallback, useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react';
import { useTranslation } from 'react-i18next';
import { getUserId } from '~/app/host/hostUser';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import type { AppLanguage } from '~/i18n/normalizeLanguage';
import { SearchField } from '~/ui/controls/SearchField';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { useReturn } from '~/ui/useReturn';
import { useReturnState, useScrollPlace } from '~/ui/useReturnState';
import { getBrowseHistory } from '../data/browseHistory';
import { invalidateMeetingLists } from '../data/cache/meetingCacheInvalidation';
import { refreshMeetingStars } from '../data/stars/meetingStars';
import { useOpenMeeting } from '../list/useOpenMeeting';
import { meetingRoute } from '../records/meetingRoute';
import {
  addSearchHistory,
  clearSearchHistory,
  getSearchHistory,
  LONGEST_KEYWORD,
} from './before/searchHistory';
import { SearchChips } from './before/SearchChips';
import { PopularMeetings } from './before/PopularMeetings';
import { createMeetingSearch } from './found/createMeetingSearch';
import { FoundMeetings } from './found/FoundMeetings';
import { loadPersonalRecords } from './found/searchMeetingGroup';
import './MeetingSearchPage.css';

const PAUSE_MS = 350;
const SHOWN_VIEWS = 4;

const readHistories = () => {
  const user = { userId: getUserId() };
  return { words: getSearchHistory(user), views: getBrowseHistory(user).slice(0, SHOWN_VIEWS) };
};

/** Finds a meeting among the user's own and all public ones. Before anything is typed it offers what may be wanted. */
export function MeetingSearchPage({ language }: { language: AppLanguage }) {
  const { t } = useTranslation();
  const [text, setText] = useReturnState(`meetingSearch text ${language}`, '');
  const [newSearch] = useState(() => createMeetingSearch(language));
  const [search] = useReturnState(`meetingSearch ${language}`, newSearch);
  const result = useSyncExternalStore(search.watch, search.read);
  const [histories, setHistories] = useState(readHistories);
  const openMeeting = useOpenMeeting();
  const leave = useStepBack('/meeting');
  const input = useRef<HTMLInputElement>(null);
  const body = useRef<HTMLDivElement>(null);
  const keepPlace = useScrollPlace('meetingSearch');
  const attach = useCallback(
    (element: HTMLDivElement | null) => {
      body.current = element;
      return keepPlace(element);
    },
    [keepPlace],
  );
  const words = text.trim();

  const searchFor = (keyword: string) => {
    if (keyword === search.read().keyword) return;
    search.search(keyword);
    if (body.current) body.current.scrollTop = 0;
    if (keyword) addSearchHistory({ userId: getUserId() }, keyword);
    setHistories(readHistories());
  };
  const resume = useEffectEvent(() => {
    if (words !== search.read().keyword) searchFor(words);
    else search.revalidate();
  });
  useEffect(() => {
    resume();
    // While one types: what is the user's own then stands there before public meetings come.
    loadPersonalRecords('mine', language).catch(() => undefined);
  }, [language]);
  useReturn(() => {
    // A meeting that was open in a page of its own may have its star since.
    invalidateMeetingLists(['mine', 'favorites', 'booked'], { notifyNative: false });
    void refreshMeetingStars(language);
    setHistories(readHistories());
    search.revalidate();
  });

  return (
    <HeaderPage
      title={t('meeting.search.title')}
      onBack={leave}
      backgroundColor="var(--orvex-surface)"
      className="meeting-search-page"
    >
      <div className="meeting-search__input">
        <SearchField
          ref={input}
          label={t('meeting.search.inputPlaceholder')}
          clearLabel={t('meeting.action.clearSearch')}
          maxLength={LONGEST_KEYWORD}
          pauseMs={PAUSE_MS}
          value={text}
          onChange={setText}
          onSearch={searchFor}
          submitLabel={t('meeting.search.submit')}
          // Whoever asks for the same again wants what has failed, or changed since.
          onSubmit={search.revalidate}
        />
      </div>
      <div ref={attach} className="meeting-search__scroll" onTouchMove={() => input.current?.blur()}>
        {words ? (
          <FoundMeetings
            of={search}
            result={result}
            isWaiting={words !== result.keyword}
            onOpen={openMeeting}
          />
        ) : (
          <>
            <SearchChips
              title={t('meeting.search.history')}
              chips={histories.words.map((word) => ({ id: word, text: word }))}
              onChoose={(word) => {
                setText(word);
                searchFor(word);
                input.current?.blur();
              }}
              onClear={() =>
                setHistories({ ...histories, words: clearSearchHistory({ userId: getUserId() }) })
              }
            />
            <SearchChips
              title={t('meeting.search.browseHistory')}
              chips={histories.views.map((view) => ({ id: meetingRoute(view), text: view.title }))}
              onChoose={(route) => openMeeting(histories.views.find((view) => meetingRoute(view) === route)!)}
            />
            <PopularMeetings onOpen={openMeeting} />
          </>
        )}
      </div>
    </HeaderPage>
  );
}
