import { newStamp } from '~/app/base/records/newStamp';

/** Stands in the storage that all open pages share, so that each of them learns of a change to the advisor's clients. */
const CONTACTS_REVISION_KEY = 'orvex-link-contacts-revision';

export function readContactsRevision(): string {
  try {
    return localStorage.getItem(CONTACTS_REVISION_KEY) ?? '';
  } catch {
    return '';
  }
}

export function markContactsChanged(): void {
  try {
    localStorage.setItem(CONTACTS_REVISION_KEY, newStamp());
  } catch {
    // Other pages show the change when they load their list again.
  }
}
