/*
 * Draws a linked file as a card with its name, a download button and, for kinds that can be
 * previewed, a view button. The link's address and words go through `describe`, whose address is
 * then resolved against the conversation or repository that holds the file. The buttons carry no
 * handlers: the results are left in data attributes on the outer element, so those names and the
 * button classes must stay in step with the code that reads them.
 */
import { use, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { fileNameFromUrl, rewritePelmoResourceUrl } from '~/app/base/records/dataHelpers';
import { hasFileKind } from '~/app/base/records/fileKinds';
import { resolveProjectFileUrl, toAbsoluteUrl } from '~/app/net/projectFileUrl';
import { Icon } from '~/ui/icons/Icon';
import { ViewActionIcon } from '../../tree/ViewActionIcon';
import { elementText } from './elementText';
import { TextScopeContext } from './TextScope';
import './FileCard.css';

interface FileCardProps {
  address: string;
  children: ReactNode;
}

/**
 * Picks the address to resolve and the name to show. The link's words count for `.csv` files
 * alone: `out/a.csv` labelled `Sales` is named `Sales`, while a label that is empty or repeats the
 * address gives way to the name taken from the address.
 */
function describe(address: string, label: string) {
  if (!address.endsWith('.csv')) return { written: address, name: fileNameFromUrl(address, 'ZoltOrvex') };
  const name = label && label !== address ? label : fileNameFromUrl(address, 'result.csv');
  return { written: rewritePelmoResourceUrl(address), name };
}

/** A file that the answer links to. The text's tap handler reads what it needs from the attributes. */
export function FileCard({ address, children }: FileCardProps) {
  const { t } = useTranslation();
  const { fileScopeId } = use(TextScopeContext);
  // `children` may be nested elements, so they are flattened to a string before being compared
  // with the address.
  const { written, name } = describe(address, elementText(children));
  const url = toAbsoluteUrl(resolveProjectFileUrl(written, fileScopeId));
  // Judged by the resolved address, not the written one. When false, the view button and its
  // divider are left out and the download stays.
  const canPreview = hasFileKind(url);
  return (
    <div
      className="zolt-file-card"
      data-mylink={url}
      data-original-url={written}
      data-filename={name}
      data-canpreview={canPreview}
    >
      <div className="zolt-file-card-info">
        <Icon name="file" size={18} />
        <span className="zolt-file-card-name" title={name}>
          {name}
        </span>
      </div>
      <div className="zolt-file-card-actions">
        {canPreview && (
          <>
            <span
              className="zolt-file-action zolt-file-action-preview"
              role="button"
              tabIndex={0}
              title={t('a2a_present_files_view')}
            >
              <ViewActionIcon size={18} />
            </span>
            <span className="zolt-file-action-divider" />
          </>
        )}
        <span
          className="zolt-file-action zolt-file-action-download"
          role="button"
          tabIndex={0}
          title={t('a2a_present_files_download')}
        >
          <Icon name="download" size={18} />
        </span>
      </div>
    </div>
  );
}
