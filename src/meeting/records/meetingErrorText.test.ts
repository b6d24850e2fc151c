import { beforeAll, expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { meetingErrorText } from './meetingErrorText';
import { MeetingServiceError } from './MeetingServiceError';

beforeAll(() => initTranslations('zh-CN'));

const refused = (responseData: object) => new MeetingServiceError('x', { responseData });

it.each<[unknown, string]>([
  [new TypeError('Failed to fetch'), '网络连接暂时失败，请重试'],
  [refused({ errorCode: 20012, msg: '账号无权限' }), '会议公开检索额度已用完，请联系客户经理。'],
  [new MeetingServiceError('x', { code: 'MEETING_REQUEST_TIMEOUT' }), '会议请求超时，请稍后重试'],
  [new MeetingServiceError('x', { code: 'MEETING_RECORD_NOT_FOUND' }), '未找到会议'],
  [refused({ bizMsg: '暂不支持该区 号' }), '您的账号暂不支持此功能'],
  [refused({ msg: 'This Account is currently RESTRICTED' }), '您的账号暂不支持此功能'],
  ['国际长途号码', '您的账号暂不支持此功能'],
  [refused({ msg: 'phone note' }), '会议加载失败，请稍后重试'],
  [undefined, '会议加载失败，请稍后重试'],
])('says of %j: %s', (failure, text) => expect(meetingErrorText(failure)).toBe(text));
