import { useTranslation } from 'react-i18next';
import { saveAs } from '~/app/host/saveAs';
import { hasHostMember } from '~/app/host/zlobject';
import '~/chat/render/steps/viewers/viewers.css';
import { type FileNode, filesOfTree } from '~/files/viewers/filesOfTree';

/** The files of a skill that the agent has written. Hosts save only what has an address: there they are named. */
export function SkillFileTree({ fileTree }: { fileTree?: FileNode[] }) {
  const { t } = useTranslation();
  if (!Array.isArray(fileTree) || !fileTree.length) return null;
  const canSave = !hasHostMember('downOrvexFile');
  return filesOfTree({ children: fileTree }).map(({ name = '', path = name, content = '' }) => (
    <div key={path} className="remote-file">
      <span className="remote-file-name">{path}</span>
      {canSave && (
        <button
          type="button"
          className="remote-file-download"
          onClick={() => saveAs(new Blob([content], { type: 'text/plain;charset=utf-8;' }), name)}
        >
          {t('a2a_present_files_download')}
        </button>
      )}
    </div>
  ));
}
