/*
 * Fills the meeting book with generated public meetings around the present day and with one user's
 * own records. Seeding empties the book, adds the named meetings, tops them up with ordinary ones
 * and ends with the user's own, which need the public ones to be there. A running live id ties the
 * steps together: it numbers the meetings, goes into the texts given to the dice and tells the
 * loop when to stop. Times are reckoned from the moment of seeding, so a book left standing grows
 * old.
 */
import { dice } from '../market/chance';
import { findSecurity, securities, type Security } from '../market/securities';
import { users } from '../world';
import { beijingTime, HOUR, MINUTE } from './beijingClock';
import {
  addRecord,
  book,
  clearBook,
  favoritesOf,
  type OwnRecord,
  type PublicMeeting,
  publicMeetings,
  RELATIONS,
} from './MeetingBook';

/** Kinds of meetings by the service's numbers. */
export const properties = [
  { propertyId: 1, name: '公司研究', nameEn: 'Companies' },
  { propertyId: 2, name: '行业研究', nameEn: 'Industries' },
  { propertyId: 3, name: '策略研究', nameEn: 'Strategy' },
  { propertyId: 4, name: '宏观研究', nameEn: 'Macro' },
  { propertyId: 5, name: '债券研究', nameEn: 'Bonds' },
  { propertyId: 6, name: '商品研究', nameEn: 'Commodities' },
  { propertyId: 7, name: '业绩发布', nameEn: 'Earnings' },
  { propertyId: 8, name: '外汇研究', nameEn: 'Currencies' },
  { propertyId: 9, name: '衍生品研究', nameEn: 'Derivatives' },
];

/** About a company, an industry, or neither: the first two name whom they are about. */
const TOPICS: Record<number, [zh: string, en: string][]> = {
  1: [
    ['投资者交流会', 'investor meeting'],
    ['深度报告解读', 'in-depth report'],
  ],
  2: [
    ['行业景气度跟踪', 'industry tracker'],
    ['产业链专家交流', 'supply chain experts'],
  ],
  3: [
    ['A股市场策略周会', 'A-share strategy weekly'],
    ['风格切换与仓位管理', 'Style rotation and positioning'],
  ],
  4: [
    ['宏观数据点评', 'Macro data review'],
    ['货币政策展望', 'Monetary policy outlook'],
  ],
  5: [['利率债与信用债周观点', 'Weekly view on rates and credit']],
  6: [['黄金与原油展望', 'Gold and crude oil outlook']],
  7: [['业绩说明会', 'earnings call']],
  8: [['人民币汇率展望', 'Renminbi outlook']],
  9: [['期权波动率策略', 'Option volatility strategies']],
};

const HOUSES = [
  ['华东证券', 'Huadong Securities'],
  ['中原证券研究所', 'Zhongyuan Research'],
  ['海景资本', 'Haijing Capital'],
  ['远山证券', 'Yuanshan Securities'],
];
const SPEAKERS = [
  ['周敏', 'Zhou Min'],
  ['何立', 'He Li'],
  ['孙晨', 'Sun Chen'],
  ['Emma Clarke', 'Emma Clarke'],
];

const companies = securities.filter(({ kind }) => kind === 'cn');
/** The industries that companies count in; the service knows them by number. */
export const industries = securities.filter(({ code, kind }) => kind === 'industry' && code.endsWith('.SI'));
/**
 * Reads the number that the first sector's code begins with; no sector, or a code without leading
 * digits, gives undefined instead of NaN.
 */
const categoryOf = ({ sectors }: Security) => Number.parseInt(sectors[0] ?? '', 10) || undefined;

/**
 * Needs a list that isn't empty and a draw from 0 up to, but not including, 1: with four entries,
 * 0.6 takes the one at index 2.
 */
const pick = <T>(list: readonly T[], draw: () => number): T => list[Math.floor(draw() * list.length)];

/**
 * The id given last, so 0 means none yet. Ids start at 1.
 */
let lastLiveId = 0;

function addMeeting(meeting: Partial<PublicMeeting> & Pick<PublicMeeting, 'title' | 'titleEn' | 'startAt'>) {
  lastLiveId += 1;
  const draw = dice(`meeting ${lastLiveId}`);
  const [organization, organizationEn] = pick(HOUSES, draw);
  const [people, peopleEn] = pick(SPEAKERS, draw);
  // The caller's fields are spread last and win over the defaults, even when they are undefined: a
  // meeting passed with "recording: undefined" has none, while one that leaves the key out gets
  // the drawn one. The defaults are drawn in either case, so a field that is given doesn't shift
  // the draws after it.
  const added: PublicMeeting = {
    liveId: lastLiveId,
    endAt: meeting.startAt + pick([30, 60, 90], draw) * MINUTE,
    propertyId: 1,
    organization,
    organizationEn,
    people,
    peopleEn,
    codes: [],
    recording: pick(['film', 'sound', undefined], draw),
    ...meeting,
  };
  publicMeetings.set(lastLiveId, added);
  return added;
}

function addOrdinary(startAt: number): PublicMeeting {
  // The id is still that of the meeting before, since addMeeting counts up later. Company and
  // industry are both drawn below, whichever the kind needs.
  const draw = dice(`kind ${lastLiveId}`);
  const { propertyId } = pick(properties, draw);
  const [topic, topicEn] = pick(TOPICS[propertyId], draw);
  const company = pick(companies, draw);
  const industry = pick(industries, draw);
  // Kinds other than 1, 2 and 7 are about nobody: their title is the bare topic, they have no
  // category, and their codes stay empty.
  const about = { 1: company, 2: industry, 7: company }[propertyId];
  return addMeeting({
    title: about ? `${about.name}${topic}` : topic,
    titleEn: about ? `${about.nameEn} ${topicEn}` : topicEn,
    startAt,
    propertyId,
    categoryId: about === industry ? Number.parseInt(industry.code, 10) : about && categoryOf(about),
    codes: about === company ? [company.code] : [],
  });
}

const SEED_COUNT = 300;
const PAST_DAYS = 42;
const FUTURE_DAYS = 14;

const company = (code: string) => {
  // The code must be among the securities, or categoryOf fails on undefined.
  const found = findSecurity(code)!;
  return { codes: [code], categoryId: categoryOf(found) };
};

/** The ones that people look for by name. */
function addNamed(): void {
  // Hot topics lead to the first one.
  addMeeting({
    title: '专家电话会：储能出海的订单与价格',
    titleEn: 'Expert call: orders and prices of energy storage abroad',
    startAt: beijingTime(-2, 10),
    propertyId: 2,
    recording: 'sound',
  });
  // The Chinese title is also a key: writtenDown compares it letter by letter to choose the full
  // record of the call, so both must change together.
  addMeeting({
    title: '宁德时代业绩说明会',
    titleEn: 'CATL earnings call',
    startAt: beijingTime(-1, 15),
    propertyId: 7,
    organization: '宁德时代',
    organizationEn: 'CATL',
    recording: 'film',
    ...company('300750.SZ'),
  });
  addMeeting({
    title: '贵州茅台投资者交流会',
    titleEn: 'Kweichow Moutai investor meeting',
    startAt: beijingTime(1, 14),
    organization: '贵州茅台',
    organizationEn: 'Kweichow Moutai',
    ...company('600519.SH'),
  });
  // On the air from the moment of seeding and for 24 hours after it. Seeded at 00:05 in Beijing,
  // it starts at 00:00 and not at 23:45 of the day before; seeded at 09:00, it starts at 08:40.
  addMeeting({
    title: '宏观策略晨会',
    titleEn: 'Morning call on macro and strategy',
    // Today's, also just after midnight.
    startAt: Math.max(beijingTime(0, 0), Date.now() - 20 * MINUTE),
    endAt: Date.now() + 24 * HOUR,
    propertyId: 4,
    recording: 'playlist',
  });
  // The key is written out so that it overrides the recording that addMeeting would draw.
  addMeeting({
    title: '新能源车产业链调研',
    titleEn: 'Survey of the electric vehicle supply chain',
    startAt: beijingTime(-3, 9),
    propertyId: 2,
    isNetworkResource: true,
    recording: undefined,
  });
  addMeeting({
    title: '半导体闭门交流',
    titleEn: 'Semiconductors behind closed doors',
    startAt: beijingTime(-1, 19),
    propertyId: 2,
    isClosed: true,
    ...company('688981.SH'),
  });
}

/** Meetings still to come, one an hour from tomorrow on. */
export function addFutureMeetings(count: number): void {
  // Hours may run past 23, as beijingTime just adds them to midnight: index 16 gives hour 24, the
  // start of the following day.
  for (let index = 0; index < count; index += 1) addOrdinary(beijingTime(2, 8 + index));
}

function seedOwn(): void {
  const userId = users[0].userid;
  const add = (record: Omit<OwnRecord, 'amtgId' | 'userId' | 'endAt'>) =>
    addRecord({ userId, endAt: record.startAt + HOUR, ...record });
  const meetings = [...publicMeetings.values()];
  const booked = addMeeting({
    title: '招商银行中期策略交流会',
    titleEn: 'China Merchants Bank mid-term strategy meeting',
    startAt: beijingTime(2, 10),
    ...company('600036.SH'),
  });
  book(userId, booked);
  // Relies on the loop in seedMeetings having put recorded meetings more than 20 days back;
  // without one, the next line fails. The first in order of live id is taken.
  const oldReplay = meetings.find(({ startAt, recording }) => recording && startAt < beijingTime(-20, 0))!;
  favoritesOf(userId).add(oldReplay.liveId);
  const listens = { relationType: RELATIONS.aiListen, meetingCode: '418206753' };
  add({
    ...listens,
    title: '组合周会：仓位与风险',
    titleEn: 'Portfolio weekly: positions and risks',
    startAt: beijingTime(-1, 9),
    status: 51,
    recording: 'sound',
  });
  add({
    ...listens,
    title: '锂电材料专家访谈',
    titleEn: 'Interview on battery materials',
    startAt: beijingTime(1, 16),
    status: 11,
  });
  add({
    ...listens,
    title: '白酒渠道调研',
    titleEn: 'Survey of liquor channels',
    startAt: beijingTime(-4, 11),
    status: 23,
  });
  add({
    relationType: RELATIONS.link,
    title: '央行货币政策发布会实录',
    titleEn: 'Press conference on monetary policy',
    startAt: beijingTime(-5, 15),
    status: 51,
    recording: 'film',
  });
  const recording = { relationType: RELATIONS.recording, status: 51, recording: 'sound' as const };
  add({
    ...recording,
    title: '客户拜访录音-0412',
    titleEn: 'Client visit recording',
    startAt: beijingTime(-6, 10),
  });
  // The status after the spread replaces the shared 51, so this one shows as still being worked
  // on: ownRow gives 1 for its texts and 0 for its media.
  add({
    ...recording,
    title: '投委会讨论',
    titleEn: 'Investment committee',
    startAt: Date.now() - 30 * MINUTE,
    status: 40,
  });
}

/** 300 public meetings around today, and what `lin.yue` has of them and of her own. `chen.hao` has nothing. */
export function seedMeetings(): void {
  clearBook();
  // Starting over gives the same ids, and so the same texts for the dice, at each seeding.
  lastLiveId = 0;
  addNamed();
  const days = PAST_DAYS + FUTURE_DAYS;
  // Stops at 299, because seedOwn adds the last public meeting itself, the one that is booked.
  while (lastLiveId < SEED_COUNT - 1) {
    const draw = dice(`time ${lastLiveId}`);
    // Runs from -42 to 13 and starts again every 56 meetings. From 0 on, a day is moved one
    // further, so today is left out: a last id of 41 gives yesterday, 42 gives tomorrow. Starts
    // fall on half hours from 8:00 to 17:30 and last 90 minutes at most, so yesterday's are over
    // before midnight.
    const day = (lastLiveId % days) - PAST_DAYS;
    // None of them is on the air by chance: what is live is known by name.
    addOrdinary(beijingTime(day < 0 ? day : day + 1, 8 + Math.floor(draw() * 20) / 2));
  }
  seedOwn();
}
