import { isRelationshipId, postToLink, renameContact } from '~/chat/partners/linkService';
import { markContactsChanged } from './contactsRevision';

/** Gives a client a name that only the advisor sees; an empty one brings back his own. */
export async function renameLinkClient(remarkTargetId: string, remark: string): Promise<void> {
  await renameContact('USER', remarkTargetId, remark);
  markContactsChanged();
}

async function setConsultation(relationshipId: string, change: 'end' | 'restore'): Promise<void> {
  if (!isRelationshipId(relationshipId)) throw new Error('Invalid relationship ID');
  const isDone = await postToLink(`/contacts/${relationshipId}/consultation/${change}`, {});
  if (isDone !== true) throw new Error('Consultation could not be changed');
  markContactsChanged();
}

/** The digital human takes no more questions of this client, who still sees what was said. */
export const endLinkConsultation = (relationshipId: string): Promise<void> =>
  setConsultation(relationshipId, 'end');

export const restoreLinkConsultation = (relationshipId: string): Promise<void> =>
  setConsultation(relationshipId, 'restore');
