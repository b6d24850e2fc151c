import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { RemoteFile } from '~/chat/render/steps/viewers/RemoteFile';

export interface FileNode {
  type?: string;
  name?: string;
  path?: string;
  /** Of the files of a skill, which lie nowhere else. */
  content?: string;
  children?: FileNode[];
}

interface AnswerFilesProps {
  /** A folder. */
  presentFiles?: FileNode;
  sessionFiles?: { url: string; description?: string }[];
  _questionInfo?: QuestionInfo;
}

export const filesIn = (node?: FileNode): FileNode[] =>
  node?.type === 'file' ? [node] : (node?.children ?? []).flatMap(filesIn);

/** The files of an answer by name. */
export function AnswerFiles({ presentFiles, sessionFiles = [], _questionInfo }: AnswerFilesProps) {
  const files = [
    ...filesIn(presentFiles).map(({ name, path = '' }) => ({ url: path, title: name })),
    ...sessionFiles.map(({ url, description }) => ({ url, title: description })),
  ];
  return files.map(({ url, title }) => (
    <RemoteFile key={url} url={url} title={title} _questionInfo={_questionInfo} />
  ));
}
