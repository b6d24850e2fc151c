import { buildFilePreviewPayload } from '~/files/viewers/buildFilePreviewPayload';
import { NativeSheet } from '~/ui/sheet/NativeSheet';

interface WorkFilePreviewProps {
  projectId: string;
  file: { name: string; url: string };
  onClose: () => void;
}

/** A file of a project, in the sheet in which answers show theirs. */
export function WorkFilePreview({ projectId, file, onClose }: WorkFilePreviewProps) {
  const data = buildFilePreviewPayload({ ...file, itemContextId: projectId }, { resourceRepoId: projectId });
  return (
    <NativeSheet visible descriptor={{ type: 'present-file', title: file.name, data }} onClose={onClose} />
  );
}
