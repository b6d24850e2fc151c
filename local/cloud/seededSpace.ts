/*
 * Fills a new space with files about mainland shares, a few folders and the sample files. Only
 * paths and times are made up front; contents are produced when a file is first read.
 */
import { projectFile } from '../agent/files/projectFile';
import { SAMPLE_FOLDER, sampleFile, sampleNames } from '../agent/files/samples';
import { ofKind } from '../agent/writing/facts';
import { PersonalSpace, type CloudEntry } from './PersonalSpace';

const FOLDERS = [SAMPLE_FOLDER, '第2章', '第10章', '会议', '客户'];
const ROOT_ENTRIES = 130;

const KINDS = [
  ['report', '研究简报.docx'],
  ['history', '日线.csv'],
  ['picture', 'K线.png'],
  ['report', '研究简报.pdf'],
  ['history', '日线.xlsx'],
] as const;

/** An analyst's library after some months of work. */
export function seededSpace(): PersonalSpace {
  const now = Math.floor(Date.now() / 1000);
  const shares = ofKind('cn');
  // With five folders, 125 files remain, five to a share, so the list must hold at least 25
  // shares. Index 7 gives the second share and the third kind, a picture. The first file is five
  // hours old, each further one seven hours older.
  const files = Array.from({ length: ROOT_ENTRIES - FOLDERS.length }, (_, index) => {
    const { code, name } = shares[Math.floor(index / KINDS.length)];
    const [content, title] = KINDS[index % KINDS.length];
    const file = name + title;
    return {
      path: file,
      updatedAt: now - 3600 * (7 * index + 5),
      read: () => projectFile(`zh/${code}/${content}/${file}`, '')!,
    } satisfies Omit<CloudEntry, 'fileId'>;
  });
  // The folders are two to six days old.
  const folders = FOLDERS.map((path, index) => ({ path, updatedAt: now - 86_400 * (index + 2) }));
  const samples = sampleNames.map((name) => ({
    path: `${SAMPLE_FOLDER}/${name}`,
    updatedAt: now - 60,
    read: () => sampleFile(name)!,
  }));
  return new PersonalSpace([...files, ...folders, ...samples]);
}
