import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { CITATION_PATTERN } from '~/app/base/conversation/answerPatterns';
import { copyText } from '~/app/host/copyText';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { useShareAllowed } from '~/chat/engine/item/answerContexts';
import { formatAnswerTime } from '~/chat/engine/protocol/answerTime';
import { selectIsShowShareIcon } from '~/chat/engine/store/appSlice';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import { Icon } from '~/ui/icons/Icon';
import { showToast } from '~/ui/showToast';
import { useToday } from '~/ui/useToday';
import { ActionIconButton } from './ActionIconButton';
import type { AnswerRecord } from './AnswerRecord';
import { AnswerSpeechButton } from './AnswerSpeechButton';
import type { Complaint } from './submitFeedback';
import { trackFooterAction } from './trackFooterAction';
import { useAppraisal } from './useAppraisal';
import './AnswerFooter.css';

interface AnswerActionsProps {
  record: AnswerRecord;
  completedAt?: string;
}

export function AnswerActions({ record, completedAt }: AnswerActionsProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const pageFlag = useSelector(({ app }: ConversationState) => app.orvexPageFlag);
  const canHostShare = useSelector(selectIsShowShareIcon);
  const canShare = useShareAllowed() && canHostShare;
  const appraisal = useAppraisal(record, pageFlag);
  const { vote, busy } = appraisal;
  const sheet = useMemo(
    () => ({
      type: 'chat-feedback',
      title: t('ChatFeedbackTitle'),
      presentation: 'compact' as const,
      data: { busy },
    }),
    [t, busy],
  );
  const { answer, taskId } = record;
  useToday();
  const time = formatAnswerTime(completedAt, t);

  const copy = () => {
    trackFooterAction('copy');
    trackEvent('chat.answer.copy');
    const isCopied = copyText(`${answer.replace(CITATION_PATTERN, '')}\n\n${t('RiskRemind')}`);
    void showToast(t(isCopied ? 'CopyMsg' : 'MyAccountApiKeyCopyFailed'));
  };
  const share = () => {
    trackFooterAction('share');
    trackEvent('chat.answer.share');
    dispatch(a2aActions.upDataShareIdList(taskId ? [taskId] : []));
    dispatch(a2aActions.setShowShareFlag(true));
  };

  return (
    <div className="orvex-answer-footer-actions">
      {answer && (
        <ActionIconButton className="icon-box" name="copy" ariaLabel={t('answer.copy')} onClick={copy}>
          <Icon name="copy" />
        </ActionIconButton>
      )}
      {pageFlag === 'orvexChat' && (
        <ActionIconButton
          className="icon-box"
          name="like"
          ariaLabel={t('answer.like')}
          active={vote === 'like'}
          onClick={appraisal.like}
        >
          <Icon name="thumbUp" isFilled={vote === 'like'} />
        </ActionIconButton>
      )}
      <ActionIconButton
        className="icon-box"
        name="dislike"
        ariaLabel={t('answer.dislike')}
        active={vote === 'dislike'}
        onClick={appraisal.dislike}
      >
        <Icon name="thumbDown" isFilled={vote === 'dislike'} />
      </ActionIconButton>
      {canShare && (
        <ActionIconButton className="icon-box" name="share" ariaLabel={t('answer.share')} onClick={share}>
          <Icon name="share" />
        </ActionIconButton>
      )}
      <AnswerSpeechButton text={answer} />
      {time && (
        <time className="answer-completed-time" dateTime={completedAt}>
          {time}
        </time>
      )}
      <NativeSheet
        visible={appraisal.isComplaining}
        descriptor={sheet}
        onClose={appraisal.endComplaint}
        onAction={({ name, payload }) => {
          // What was written is needed again when it can't be sent.
          if (name === 'close' && !busy) appraisal.endComplaint();
          else if (name === 'submit') void appraisal.complain(payload as Complaint);
        }}
      />
    </div>
  );
}
