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
    localStorage.setItem(CONTACTS_REVISION_KEY, `${Date.now()}-${Math.random().toString(36).slice(2)}`);
  } catch {
    // Other pages show the change when they load their list again.
  }
}
