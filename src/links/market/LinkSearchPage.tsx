/*
 * Searches creatives by a keyword that lives in the address as `q`, while the text being typed
 * stays in local state until it is submitted. `submit` writes it to the address, the changed
 * keyword makes `useCreatives` look for other creatives, and the cards follow. Without a keyword
 * no list is wanted and a hint stands in its place. Another owner key starts all of this anew.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate, useSearchParams } from 'react-router';
import { leavePage } from '~/app/host/navigation/pageNavigation';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { SearchField } from '~/ui/controls/SearchField';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { Icon } from '~/ui/icons/Icon';
import { StatusPanel } from '~/ui/StatusPanel';
import { useScrollPlace } from '~/ui/useReturnState';
import { CreativeCard } from './CreativeCard';
import { CreativesEnd } from './CreativesEnd';
import './LinkSearchPage.css';
import { useCreatives } from './useCreatives';
import { useOpenCreative } from './useOpenCreative';

function Search() {
  const { t } = useTranslation();
  const [query, setQuery] = useSearchParams();
  const keyword = query.get('q')?.trim() ?? '';
  const [text, setText] = useState(keyword);
  // The keyword that the field was last filled from. If the address changes, the field follows;
  // comparing `keyword` with `text` instead would undo every letter typed before it is submitted.
  const [searched, setSearched] = useState(keyword);
  if (searched !== keyword) {
    setSearched(keyword);
    setText(keyword);
  }
  const creatives = useCreatives({ keyword, isWanted: !!keyword });
  const { list } = creatives;
  const open = useOpenCreative();

  const navigate = useNavigate();
  // `MarketPanel` sets this when it opens the search, and it tells `back` that the market is the
  // entry before.
  const { state } = useLocation() as { state?: { fromLinkMarket?: boolean } | null };
  // Opened with `nativeSearch=1` it tries to leave the page as a whole. Otherwise it goes back one
  // entry if the market led here, and if not puts the market in place of this entry, since what
  // came before is unknown.
  const back = () => {
    if (query.get('nativeSearch') === '1' && leavePage()) return;
    if (state?.fromLinkMarket) void navigate(-1);
    else void navigate('/link', { replace: true });
  };
  const submit = () => {
    const wanted = text.trim();
    // The same keyword would leave the address as it is and load nothing, so the list is refreshed
    // instead. Spaces around it make no difference, and an empty field on an empty search does
    // nothing.
    if (wanted === keyword) {
      if (wanted) list.refresh();
      return;
    }
    // A copy, so that other parameters such as `nativeSearch` outlast the search.
    const next = new URLSearchParams(query);
    if (wanted) next.set('q', wanted);
    else next.delete('q');
    // Replacing keeps many searches in one entry, which `back` leaves in a single step. Without
    // `state` the new entry would lose `fromLinkMarket`.
    setQuery(next, { replace: true, state });
  };

  return (
    <HeaderPage
      title={t('linkSearchTitle')}
      onBack={back}
      nativeMode="full"
      bodyRef={useScrollPlace('found')}
      bar={
        <div className="link-search__bar" role="search">
          <SearchField
            label={t('linkSearchTitle')}
            value={text}
            onChange={setText}
            onSubmit={submit}
            autoFocus={!keyword}
          />
          <button type="button" className="link-search__cancel" onClick={back}>
            {t('linkDigitalHumanCancel')}
          </button>
        </div>
      }
    >
      {keyword ? (
        <>
          <ul className="creative-cards">
            {list.data?.map((creative) => (
              <CreativeCard
                key={creative.id}
                creative={creative}
                description={creative.description || t('linkMarketNoDescription')}
                onOpen={open}
              />
            ))}
          </ul>
          <CreativesEnd creatives={creatives} />
        </>
      ) : (
        <StatusPanel
          picture={<Icon name="search" size={40} />}
          title={t('linkSearchTitle')}
          text={t('linkSearchHint')}
        />
      )}
    </HeaderPage>
  );
}

/** Finds creatives by their names, themes and types. */
export const LinkSearchPage = () => <Search key={useOwnerKey()} />;
