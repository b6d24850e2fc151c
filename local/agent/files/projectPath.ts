import { findSecurity, type Security } from '../../market/securities';
import type { Language } from '../writing/facts';

/** What a file of an answer holds. Its name is free: files are made when they are asked for. */
const contents = ['history', 'peers', 'market', 'documents', 'figure', 'picture', 'trend', 'report'] as const;
export type FileContent = (typeof contents)[number];

export const projectPath =
  (language: Language, ...about: Security[]) =>
  (content: FileContent, name: string): string =>
    `project/${language}/${about.map(({ code }) => code).join('+')}/${content}/${name}`;

/** The reverse, for a path below the project folder. */
export function parseProjectPath(path: string) {
  const [language, codes = '', content, name] = path.split('/');
  const securities = codes.split('+').flatMap((code) => findSecurity(code) ?? []);
  if (!securities.length || !name || !(contents as readonly string[]).includes(content)) return undefined;
  return {
    language: (language === 'en' ? 'en' : 'zh') as Language,
    securities,
    content: content as FileContent,
    name,
    extension: name.slice(name.lastIndexOf('.') + 1).toLowerCase(),
  };
}
