import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { recordOf } from '~/app/base/records/read';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { StatusPanel } from '~/ui/StatusPanel';
import { useAsyncResource } from '../data/requests/useAsyncResource';
import { workApi } from '../data/requests/workApi';
import { invalidateNavigationEntries } from '../data/requests/workRequestCache';
import { projectPath, WorkScopeProvider } from '../data/scope/workScope';
import { errorText } from '../frame/errorText';
import { WorkProjectSearch } from '../frame/WorkProjectSearch';
import { WorkDrawerPanel } from './WorkDrawerPanel';
import { postWorkDrawer } from './workDrawerHost';

const queryProject = () => new URLSearchParams(window.location.hash.split('?')[1]).get('projectId') ?? '';

const navigate = (path: string) => postWorkDrawer({ action: 'navigate', path });
const close = () => postWorkDrawer({ action: 'close' });

function WorkDrawer() {
  const { t } = useTranslation();
  const me = useAsyncResource(workApi.me, []);
  const [projectId, setProjectId] = useState(queryProject);
  const [isSearching, setIsSearching] = useState(false);

  useEffect(() => {
    postWorkDrawer({ action: 'search-mode', value: isSearching });
    return () => postWorkDrawer({ action: 'search-mode', value: false });
  }, [isSearching]);
  useEffect(() => {
    const refresh = ({ detail }: CustomEventInit<unknown>) => {
      const { projectId: shown } = recordOf(detail);
      if (typeof shown === 'string') setProjectId(shown);
      invalidateNavigationEntries();
    };
    const endSearch = () => setIsSearching(false);
    window.addEventListener('work:drawer-refresh', refresh);
    window.addEventListener('work:drawer-search-reset', endSearch);
    document.body.classList.add('orvex-native-work-drawer');
    return () => {
      window.removeEventListener('work:drawer-refresh', refresh);
      window.removeEventListener('work:drawer-search-reset', endSearch);
      document.body.classList.remove('orvex-native-work-drawer');
    };
  }, []);

  const userId = me.data?.user_id;
  if (!userId) {
    return (
      <StatusPanel
        role={me.error ? 'alert' : 'status'}
        title={me.error ? errorText(me.error) : t('work.loading')}
        actions={[
          ...(me.error ? [{ label: t('work.retry'), onClick: () => void me.refresh(), primary: true }] : []),
          { label: t('work.close'), onClick: close },
        ]}
      />
    );
  }
  return (
    <WorkScopeProvider userId={userId}>
      {isSearching ? (
        <WorkProjectSearch
          nativeSearch
          onClose={() => setIsSearching(false)}
          onSelect={(id) => navigate(projectPath(id))}
        />
      ) : (
        <WorkDrawerPanel
          standalone
          projectId={projectId}
          onClose={close}
          onSearch={() => setIsSearching(true)}
          onNavigate={navigate}
          onProjectsChanged={({ type, item }) =>
            postWorkDrawer({ action: 'changed', ...(type !== 'pin' && { type, item }) })
          }
        />
      )}
    </WorkScopeProvider>
  );
}

/** The page in the host's own drawer. It only says what the user wants; the page underneath does it. */
export const NativeWorkDrawerPage = () => <WorkDrawer key={useOwnerKey()} />;
