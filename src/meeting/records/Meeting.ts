import type { MeetingNotes } from './notes/MeetingNotes';

export type MeetingStatus = 'bookable' | 'live' | 'replay' | 'file' | 'processing';

/** How far the parts of a recording have got: 2 is ready, 1 under way, 3 and -1 failed. */
export interface GenerationStatus {
  captionStatus?: number | string | null;
  summaryStatus?: number | string | null;
  abstractStatus?: number | string | null;
}

/** What comes along with a detail, each by a request of its own. */
export type DetailPart = 'minutes' | 'questions' | 'transcript' | 'media' | 'related' | 'changes';

/** What can be played of a meeting. */
export interface MeetingMedia {
  broadcastUrl?: string;
  downloadUrl?: string;
  downloadUrlV2?: string;
  fileFormat?: string;
  fileName?: string;
  /** In seconds. */
  duration?: number;
  hasPlayback?: boolean;
  isLive?: boolean;
  liveStreamUrl?: string;
  liveStreamFormat?: string;
  liveModel?: number | string;
  liveStreamType?: string;
}

/**
 * One meeting as all screens know it, public or the user's own. Times are Beijing's. Whatever else the service sent
 * stays in the record, too: name it among the last members where a screen needs it.
 */
export interface Meeting {
  /** Its key: "amtg:" or "live:" and the number. */
  id: string;
  /** Of the user's own records, a subscription included. */
  amtgId?: number;
  /** Of public meetings. */
  liveId?: number | string;
  title: string;
  meetingCode?: string;
  /** "YYYY-MM-DD HH:mm:ss", or what the service wrote instead. */
  startTime: string;
  endTime: string;
  date: string;
  /** Such as 5月1日. */
  dateText: string;
  /** Such as "14:00 - 15:00". */
  time: string;
  /** 1 bookable, 2 live, 3 over. */
  currentState: number;
  amtgStatus?: number | string;
  status: MeetingStatus;
  processingLabel?: string;
  source: string;
  topic?: string;
  type?: string;
  meetingType?: string;
  industry?: string;
  organization?: string;
  people?: string;
  venue?: string;
  participants?: string[];
  summary?: string;
  isFavorite: boolean;
  isSubscribed: boolean;
  hasPlayback: boolean;
  hasCaption: boolean;
  hasMinutes: boolean;
  hasAbstract: boolean;
  permission: 'allowed' | 'denied';
  network: boolean;
  isNetworkResource: boolean;
  aiListen: boolean;
  label: string;
  canOpen: boolean;
  canListen: boolean;

  /** A made-up entry of an empty list. */
  isSample?: boolean;
  sampleCategory?: string;
  /** The flags come from the user's own records, or from a detail that tells of them. */
  isFavoriteKnown?: boolean;

  /** Of a detail. */
  content?: MeetingNotes;
  media?: MeetingMedia;
  relatedMeetings?: Meeting[];
  /** They may be there: nobody has answered. */
  failedParts?: DetailPart[];
  description?: string;
  accessCode?: number;
  accessMessage?: string;
  isVideoPlayBack?: boolean;
  broadcastUrl?: string;
  liveStreamUrl?: string;
  liveStreamFormat?: string;

  /** As received. */
  relationType?: number | string | null;
  anchors?: unknown;
  highlights?: unknown;
  tags?: unknown;
  generationStatus?: GenerationStatus | null;
  mediaStatus?: number | string | null;
  iconId?: string | null;
  liveModel?: number | string;
  liveStreamType?: string;
  url?: string;
  downloadUrl?: string;
  downloadUrlV2?: string;
}

export interface MeetingPage {
  list: Meeting[];
  total: number;
  pageNum: number;
  pageSize: number;
  totalPage: number;
}

/** What a record is to the user: `relationType`, none for public meetings. */
export const RELATION = {
  upload: 1,
  aiListen: 2,
  networkResource: 3,
  subscription: 4,
  privateMeeting: 5,
  recording: 6,
} as const;
