import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { recordOf } from '~/app/base/records/read';
import { readStoredJson, writeStoredJson } from '~/app/base/records/storedJson';
import { identityHash } from '~/app/base/text/identityHash';
import { getAccountScope } from '~/app/net/accountScope';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { useLoad } from '~/ui/load/useLoad';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { getUserSetting, updateUserSetting } from '../../service/userApi';

const PLACE = 'orvex-general-settings-ai-memory-enabled';

const present = () => identityHash(getAccountScope().identity);

/** As it last stood for this user, on this phone; new users have it on. */
function readKept(): boolean {
  const { owner, isOn } = recordOf(readStoredJson(PLACE, {}));
  return owner === present() ? isOn === true : true;
}

const keep = (isOn: boolean) => writeStoredJson(PLACE, { owner: present(), isOn });

/** Whether the assistant may remember what the user tells it. */
export function useMemorySwitch() {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  const [kept] = useState(readKept);
  const { status, data, retry } = useLoad('memory switch', async () => {
    const { memorySwitch } = await getUserSetting();
    return { isOn: memorySwitch === 0 || memorySwitch === 1 ? memorySwitch === 1 : undefined };
  });
  useEffect(() => {
    if (data?.isOn !== undefined) keep(data.isOn);
  }, [data]);
  /** What the user has chosen since that answer. */
  const [chosen, setChosen] = useState<{ isOn: boolean; since: typeof data }>();
  const isOn = (chosen && chosen.since === data ? chosen.isOn : data?.isOn) ?? kept;

  const change = (next: boolean) =>
    void run('switch', () => failWhenLate(updateUserSetting({ memorySwitch: next ? 1 : 0 }), retry), {
      tell: () => {
        setChosen({ isOn: next, since: data });
        keep(next);
        void showToast(t(next ? 'MyAccountAiMemoryEnabled' : 'MyAccountAiMemoryDisabled'));
      },
      onError: () => void showToast(t('MyAccountAiMemoryUpdateFailed'), { icon: 'fail' }),
    });
  return { isOn, change, isLocked: status === 'loading' || busyId !== null };
}
