import { DOC_TYPE_MAP } from '../conversation/chatConstants';
import { nowText } from '../text/nowText';

interface FileEntry {
  fileId?: string;
  createTime?: string;
  fileName?: string;
  fileLink?: string;
  fileType?: string;
  fileSource?: string;
  sourceCategory?: string;
  /** With its dot. */
  fileExtension?: string;
}

export interface DocRecord {
  /** These two are `DOC_TYPE_MAP` codes. */
  docType: string;
  docSource: string;
  docId?: string;
  docName: string;
  url?: string;
  /** Of the user's own files only. */
  title?: string;
  publishDate: string;
  /** In upper case. */
  fileExt: string;
}

const isUserFile = ({ fileSource = '', sourceCategory }: FileEntry) =>
  ['USER', 'Zolt.Brevant.Web'].includes(fileSource) || sourceCategory === 'UPLOAD';

function documentType({ fileType }: FileEntry): string {
  if (fileType === 'REPORT') return DOC_TYPE_MAP.ANNC_HK;
  return fileType === 'NEWS' ? DOC_TYPE_MAP.NEWS : DOC_TYPE_MAP.QELM;
}

/** How a file travels with a question and to the document service. */
export function toDocRecord(file: FileEntry): DocRecord {
  const { fileId, createTime, fileLink, fileExtension = '' } = file;
  const name = file.fileName ?? '';
  const isUsers = isUserFile(file);
  const docType = isUsers ? DOC_TYPE_MAP.USER : documentType(file);
  const docName = name.replace(/(\.pdf)+/g, '.pdf');
  const lacksExtension = !isUsers && docType !== DOC_TYPE_MAP.NEWS && !name.includes(fileExtension);
  return {
    docType,
    docId: fileId,
    docName: lacksExtension ? name + fileExtension : docName,
    url: fileLink,
    docSource: isUsers ? DOC_TYPE_MAP.SRC_HTTP : DOC_TYPE_MAP.SRC_OCEAN,
    ...(isUsers && { title: name.replace(/\.[^.]*$/, '') }),
    publishDate: createTime || nowText(),
    fileExt: (fileExtension.slice(1) || (/\.([^.]*)$/.exec(name)?.[1] ?? '')).toUpperCase(),
  };
}
