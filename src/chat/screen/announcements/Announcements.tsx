interface AnnouncementsProps {
  /** A conversation, or the person it is with, is still loading: nothing may cover the page yet. */
  isBusy: boolean;
}

/** The notice or the campaigns that may open over the chat page. */
export function Announcements(_props: AnnouncementsProps) {
  return null;
}
