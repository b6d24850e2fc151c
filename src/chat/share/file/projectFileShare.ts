import { parseUrl } from '~/app/base/links/parseUrl';
import { listOf, recordOf, textOf } from '~/app/base/records/read';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { resolveProjectFileUrl, toAbsoluteUrl } from '~/app/net/projectFileUrl';
import { isOwnAddress, safeContextId } from '~/app/net/safeFileUrls';
import type { ResourceRepo } from '~/chat/engine/item/answerContexts';
import { cloudRequest } from '~/files/store/cloudRequest';
import { createCloudFilesApi } from '~/files/store/createCloudFilesApi';

/** What a share is made from: a file in the project of a conversation. */
export interface FileShareTarget {
  contextId: string;
  /** Begins with "project/". */
  path: string;
  url: string;
}

const decoded = (segment: string): string => {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
};

const pathOf = (url: string): string => parseUrl(toAbsoluteUrl(url))?.pathname ?? '';

/** Reads the address at which the file service hands out a project's file; null for any other. */
export function parseProjectFileUrl(url: string) {
  const shareId = pathOf(url);
  const [, contextId, path] = /^\/trellin\/estuary\/([^/]+)\/project\/(.+?)\/?$/.exec(shareId) ?? [];
  if (!contextId) return null;
  return { contextId, shareId, apiPath: `project/${path.split('/').map(decoded).join('/')}` };
}

/** Agents also name files by their place in the project, with or without a scheme. */
const IN_PROJECT = /^(file:\/\/)?\/?project\//i;

interface ShareSource extends ResourceRepo {
  url?: string;
  itemContextId?: string;
}

/** The file that an answer or a viewer names, when it can be shared: files elsewhere aren't ours to publish. */
export function resolveFileShareTarget({
  url = '',
  originalUrl,
  currentContextId,
  resourceRepoId,
  itemContextId,
}: ShareSource): FileShareTarget | null {
  const candidate = (originalUrl || url).trim();
  const isInProject = IN_PROJECT.test(candidate);
  if (!isInProject && !isOwnAddress(candidate)) return null;
  const known = [resourceRepoId, currentContextId, itemContextId, parseProjectFileUrl(url)?.contextId];
  const contextId = known.map((id) => id?.trim()).find(Boolean) ?? '';
  if (isInProject && !contextId) return null;
  const [path] = candidate.replace(IN_PROJECT, 'project/').split(/[?#]/, 1);
  const parsed = parseProjectFileUrl(isInProject ? resolveProjectFileUrl(path, contextId) : candidate);
  return (
    parsed && {
      contextId: contextId || parsed.contextId,
      path: parsed.apiPath,
      url: isInProject ? parsed.shareId : candidate,
    }
  );
}

const { shareProjectFile } = createCloudFilesApi(cloudRequest);

/** Publishes a copy of a project's file, for whoever has its link. Gives its id. */
export async function createProjectFileShare({ contextId, path, url }: FileShareTarget): Promise<string> {
  const reply = recordOf(await shareProjectFile(contextId, path, url));
  const { success, file_id: fileId } = recordOf(listOf(recordOf(reply.data).results)[0]);
  if (success !== true || !textOf(fileId)) throw new Error('The file was not shared');
  return textOf(fileId);
}

/** The page that shows a shared file; `shareId` is the path at which the file service hands it out. */
export function fileShareLink(shareId: string, contextId = ''): string {
  if (!shareId) return '';
  const place = safeContextId(contextId);
  const page = `${PRODUCT_ORIGIN}/Zolt.A2A.OrvexChat.App/#/ShareFile`;
  return `${page}?shareId=${encodeURIComponent(shareId)}${place && `&contextId=${encodeURIComponent(place)}`}`;
}

/** "" for what is neither a project's file nor a shared one. */
export function sharedFileName(url: string): string {
  const path = parseProjectFileUrl(url)?.shareId ?? /^\/trellin\/files\/[^/]+\/(.+)$/.exec(pathOf(url))?.[1];
  return decoded(path?.split('/').filter(Boolean).pop() ?? '');
}
