/*
 * Lists files as rows with badge, name and facts; pressing a row puts its name and address into
 * state, which opens the preview over the list.
 */
import { useState } from 'react';
import { ListRow } from '~/ui/controls/ListRow';
import { safeHttpUrl } from '../data/records/safeHttpUrl';
import type { Deliverable } from '../data/records/WorkRecords';
import { FileBadge } from './FileBadge';
import { extensionOf, fileFacts } from './fileFacts';
import { WorkFilePreview } from './WorkFilePreview';

/** What an expert has delivered, to be read before one accepts it. */
export function PendingFiles({ files }: { files: readonly Deliverable[] }) {
  // Undefined while no preview is open. The address goes through safeHttpUrl before it is kept, so
  // the preview doesn't get the raw one.
  const [seen, setSeen] = useState<{ name: string; url: string }>();
  return (
    <>
      {files.map((file) => {
        // A file without a name gets "", for which the badge falls back to the general word for a
        // file.
        const { id, file_id, name = '', url } = file;
        return (
          <ListRow
            key={id ?? file_id}
            picture={<FileBadge extension={extensionOf(name)} />}
            title={name}
            description={fileFacts(file)}
            onClick={() => setSeen({ name, url: safeHttpUrl(url) })}
          />
        );
      })}
      {seen && <WorkFilePreview file={seen} onClose={() => setSeen(undefined)} />}
    </>
  );
}
