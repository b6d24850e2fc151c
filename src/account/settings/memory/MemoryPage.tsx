import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Card } from '~/ui/cards/Card';
import { confirm } from '~/ui/confirm';
import { Switch } from '~/ui/controls/Switch';
import { lazyComponent } from '~/ui/lazyComponent';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { LazyPart } from '~/ui/load/LazyPart';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { AccountPage } from '../../AccountPage';
import { deleteMemoryDocument, listMemoryDocuments, type MemoryDocument } from '../../service/memoryApi';
import { MemoryCard } from './MemoryCard';
import { groupMemories, MEMORY_CATEGORIES, memoryFileName } from './memoryGroups';
import { useMemorySwitch } from './useMemorySwitch';
import './MemoryPage.css';

const MemorySheet = lazyComponent(() => import('./MemorySheet').then((m) => m.MemorySheet));

function MemorySwitchCard() {
  const { t } = useTranslation();
  const { isOn, change, isLocked } = useMemorySwitch();
  return (
    <Card className="memory-page__switch">
      <div className="memory-page__words">
        <h2>{t('MyAccountAiMemory')}</h2>
        <p>{t('MyAccountAiMemoryDesc')}</p>
      </div>
      <Switch isOn={isOn} label={t('MyAccountAiMemory')} disabled={isLocked} onChange={change} />
    </Card>
  );
}

function Memories() {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  const memories = useLoad('memories', () => listMemoryDocuments());
  /** Until the next list comes, which lacks them by itself. */
  const [deleted, setDeleted] = useState<MemoryDocument[]>([]);
  /** It stays when the sheet closes, which shows it on its way out. */
  const [opened, setOpened] = useState({ path: '', isOpen: false });
  const documents = memories.data?.filter((document) => !deleted.includes(document)) ?? [];
  const titleOf = (path: string) => memoryFileName(path) || t('MemoryCategoryProfile');
  const close = () => setOpened((before) => ({ ...before, isOpen: false }));

  const remove = (document: MemoryDocument) =>
    void run(document.path, () => failWhenLate(deleteMemoryDocument(document.path), memories.retry), {
      confirm: () =>
        confirm({
          title: t('MemoryDeleteConfirmTitle'),
          content: t('MemoryDeleteConfirmDesc'),
          cancelText: t('MemoryDeleteCancel'),
          confirmText: t('MemoryDeleteConfirm'),
          isDangerous: true,
        }),
      tell: () => void showToast(t('MemoryDeleteSuccess')),
      onSuccess: () => {
        setDeleted((before) => [...before, document]);
        setOpened((before) => (before.path === document.path ? { ...before, isOpen: false } : before));
        memories.retry();
      },
      onError: () => {
        void showToast(t('MemoryDeleteFailed'), { icon: 'fail' });
        // It may be gone already.
        memories.retry();
      },
    });

  return (
    <>
      {groupMemories(documents).map(({ category, documents: members }) => (
        <section key={category} className="memory-page__group">
          <h2>{`${t(MEMORY_CATEGORIES[category] ?? category)} (${members.length})`}</h2>
          {members.map((document) => (
            <MemoryCard
              key={document.path}
              title={titleOf(document.path)}
              abstract={document.abstract}
              isLocked={busyId !== null}
              onOpen={() => setOpened({ path: document.path, isOpen: true })}
              onDelete={() => remove(document)}
            />
          ))}
        </section>
      ))}
      <LoadState
        of={documents.length ? memories : { ...memories, data: undefined }}
        waiting={t('MemoryLoading')}
        failed={t('MemoryLoadError')}
        empty={documents.length ? undefined : t('MemoryEmpty')}
      />
      {opened.path && (
        <LazyPart onClose={close}>
          <MemorySheet
            title={titleOf(opened.path)}
            path={opened.path}
            visible={opened.isOpen}
            onClose={close}
          />
        </LazyPart>
      )}
    </>
  );
}

/** What the assistant remembers about the user, who can take any of it back. */
export function MemoryPage() {
  const { t } = useTranslation();
  const owner = useOwnerKey();
  return (
    <AccountPage title={t('MemoryManagementTitle')} name="memory">
      <MemorySwitchCard key={`switch ${owner}`} />
      <Memories key={owner} />
    </AccountPage>
  );
}
