import type { Meeting, MeetingPage } from '../../records/Meeting';
import type { MeetingListQuery } from '../cache/meetingCacheKeys';

/** How far a public list that grows from day to day is up to date. */
export interface MeetingListCoverage {
  /** The last day up to which the past is current. */
  throughDate: string;
}

/** A list as it is kept. */
export interface MeetingListSnapshot {
  records: Meeting[];
  pageInfo: { pageNum: number; totalPage: number };
  totalCount: number;
  coverage?: MeetingListCoverage;
  version?: number;
  /** Of "mine": everything that ties the user to public meetings. */
  membershipRecords?: Meeting[];
}

export interface MeetingListResult extends MeetingPage {
  snapshot?: MeetingListSnapshot;
}

export const toListResult = (
  snapshot: MeetingListSnapshot,
  { pageSize }: Pick<MeetingListQuery, 'pageSize'>,
): Required<MeetingListResult> => ({
  list: snapshot.records,
  total: snapshot.totalCount,
  pageNum: snapshot.pageInfo.pageNum,
  totalPage: snapshot.pageInfo.totalPage,
  pageSize,
  snapshot,
});

/** A list that was loaded as a whole. */
export const wholeSnapshot = (records: Meeting[], version?: number): MeetingListSnapshot => ({
  records,
  version,
  pageInfo: { pageNum: 1, totalPage: 1 },
  totalCount: records.length,
});
