import { useRef } from 'react';
import { useDispatch } from 'react-redux';
import { useNavigate } from 'react-router';
import { openNoticeDetail, openOrvexBox, openResearchReport } from '~/app/host/navigation/openInHost';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { resolveSourceLink } from '~/chat/render/text/sources/resolveSourceLink';
import { translate } from '~/i18n/translate';
import { validateCloudFileId } from '~/market/data/api/cloudFileApi';
import { showToast } from '~/ui/showToast';
import { isImage, isUserFile, type QuestionFile } from './questionFile';

/** A second tap that soon is meant for the first one's file. */
const PAUSE_MS = 200;

/** The host shows a picture without its folder. */
export const asPicture = (file: QuestionFile): QuestionFile => ({ redirectType: '1', ...file });

async function openUserFile(file: QuestionFile): Promise<void> {
  const isAllowed = await validateCloudFileId(file.fileId).catch(() => false);
  if (isAllowed) openOrvexBox(file);
  else void showToast(translate('NoPermission'));
}

/** Documents of the terminal have pages of their own. */
export function openDocument({ type, docId = '', fileName = '', fileLink }: QuestionFile): void {
  if (type === 'NEWS') void resolveSourceLink({ type, docIdEncry: docId });
  else if (type === 'NA') openNoticeDetail({ id: docId, title: fileName, publishdate: '', zoltcode: '' });
  else if (type === 'QELM') openResearchReport(docId, fileName, fileLink);
}

/** Opens a file of a question where it lives; `snapshot` is the picture of a screenshot that has no link. */
export function useOpenQuestionFile(file: QuestionFile, snapshot?: string): () => void {
  const dispatch = useDispatch();
  const navigate = useNavigate();
  const openedAt = useRef(-PAUSE_MS);
  return () => {
    if (performance.now() - openedAt.current < PAUSE_MS) return;
    openedAt.current = performance.now();
    if (isImage(file) && snapshot) {
      dispatch(a2aActions.setImgUrlBase64({ base64: snapshot, base64Cors: '' }));
      void navigate('/orvxePreviewPictures');
    } else if (isImage(file)) openOrvexBox(asPicture(file));
    else if (isUserFile(file)) void openUserFile(file);
    else if (file.type) openDocument(file);
    else openOrvexBox(file);
  };
}
