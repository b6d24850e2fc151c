import { useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { copyText } from '~/app/host/copyText';
import { parseQuestionSegments } from '~/chat/tags/codec/parseQuestionSegments';
import type { A2AState } from '~/chat/engine/store/A2AState';
import { createShare } from '~/chat/engine/services/chatDataApi';
import { appStore } from '~/chat/engine/store/store';
import { showToast } from '~/ui/showToast';
import { Button } from '~/ui/controls/Button';
import './ShareDock.css';

const linkTo = (shareId: string) =>
  `${PRODUCT_ORIGIN}/Zolt.A2A.OrvexChat.App/#/SharePreview?wxShareId=${encodeURIComponent(shareId)}`;

/** Offers a link to the chosen rounds. */
export function ShareDock() {
  const { t } = useTranslation();
  const chosen = useSelector(({ a2a }: { a2a: A2AState }) => a2a.shareQAIdList);
  const taskIds = useMemo(
    () =>
      appStore
        .getState()
        .a2a.qaList.map(({ taskId }) => taskId)
        .filter((id) => chosen.includes(id)),
    [chosen],
  );
  const [link, setLink] = useState('');

  useEffect(() => {
    let isOver = false;
    setLink('');
    const prepare = async () => {
      const { qaList, contextId, qaContextInfo } = appStore.getState().a2a;
      const first = qaList.find(({ taskId }) => taskId === taskIds[0]);
      const title = parseQuestionSegments(first?.question ?? '')
        .map((segment) => (segment.type === 'text' ? segment.text : ''))
        .join('')
        .trim();
      const { businessCode } = qaContextInfo;
      const { code, data } = await createShare({
        title: title || t('shareTitle'),
        taskIds,
        businessCode,
        contextId,
      });
      if (Number(code) !== 200 || !data) throw new Error(`share-code-${code}`);
      if (!isOver) setLink(linkTo(data));
    };
    if (taskIds.length > 0) {
      prepare().catch(() => {
        if (!isOver) void showToast(t('shareCreateFail'), { icon: 'fail', duration: 2000 });
      });
    }
    return () => {
      isOver = true;
    };
  }, [taskIds, t]);

  const copy = () => void showToast(t(copyText(link) ? 'CopyMsg' : 'MyAccountApiKeyCopyFailed'));
  return (
    <div className="chat-share-dock">
      <Button kind="filled" disabled={!link} onClick={copy}>
        {t('shareLink')}
      </Button>
    </div>
  );
}
