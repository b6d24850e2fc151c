import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { createCustomSector, parseSectorReply } from '~/market/data/api/customSectors';
import { recordOf, textOf } from '~/app/base/records/read';
import { Button } from '~/ui/controls/Button';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { showToast } from '~/ui/showToast';
import { StatusPanel } from '~/ui/StatusPanel';
import { useBusyAction } from '~/ui/useBusyAction';
import './AssetsWatchlist.css';
import type { Sector } from './useWatchlist';

async function create(sectorName: string, failure: string): Promise<Sector> {
  const reply = await createCustomSector({ parentSectorId: '0', sectorName, sectorType: 0 });
  if (!reply || recordOf(reply).success === false)
    throw new Error(parseSectorReply(reply).message || failure);
  const places = [recordOf(reply), recordOf(recordOf(reply).data)];
  const id = places.flatMap(({ sectorId, id }) => [sectorId, id]).find((value) => textOf(value));
  return { id: textOf(id) || sectorName, name: sectorName };
}

/** For who has no list at all: makes the first one. */
export function NoWatchlist({ onCreated }: { onCreated: (sector: Sector) => void }) {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(false);
  const [name, setName] = useState('');
  const { busyId, run } = useBusyAction();
  const isCreating = busyId !== null;
  const title = t('assetsWatchlistCreateSector');
  const close = () => setIsOpen(false);

  const submit = () => {
    const failure = t('assetsWatchlistCreateFailed');
    if (!name.trim()) return;
    void run('create', () => create(name.trim(), failure), {
      tell: () => void showToast(t('assetsWatchlistCreateSuccess'), { icon: 'success' }),
      onSuccess(sector) {
        close();
        setName('');
        onCreated(sector);
      },
      onError: (error) => void showToast(error instanceof Error ? error.message : failure, { icon: 'fail' }),
    });
  };
  return (
    <>
      <StatusPanel
        title={t('assetsWatchlistNoSector')}
        actions={[{ label: title, primary: true, onClick: () => setIsOpen(true) }]}
      />
      <BottomSheet title={title} visible={isOpen} onClose={close} isLocked={isCreating}>
        <SheetHeading
          title={title}
          closeLabel={t('assetsHoldingsEditCancel')}
          onClose={close}
          isLocked={isCreating}
        />
        <form
          className="assets-watchlist__form"
          onSubmit={(event) => {
            event.preventDefault();
            submit();
          }}
        >
          <input
            type="search"
            value={name}
            placeholder={t('assetsWatchlistCreatePlaceholder')}
            aria-label={t('assetsWatchlistCreatePlaceholder')}
            onChange={({ target }) => setName(target.value)}
          />
          <Button type="submit" kind="filled" disabled={!name.trim()} isBusy={isCreating}>
            {t(isCreating ? 'assetsLoading' : 'assetsWatchlistCreateConfirm')}
          </Button>
        </form>
      </BottomSheet>
    </>
  );
}
