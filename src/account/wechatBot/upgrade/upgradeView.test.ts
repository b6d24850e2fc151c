// @vitest-environment jsdom
import { describe, expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { botFacts } from '../botFacts';
import { normalizeUpgradeStatus, type WxBot } from '../wxBotApi';
import { currentVersionOf, upgradeBlockedReason, upgradeNotes, upgradeStateOf } from './upgradeView';

initTranslations('zh-CN');

const factsOf = (bot: Partial<WxBot>) =>
  botFacts({ bindStatus: 'bound', uiState: 'bound', instanceId: 'i1', ...bot } as WxBot);
const next = { latestVersion: '2.0.0' };

it.each([
  ['runs, however it is written', { ...next, status: ' RUNNING ' }, {}, 'upgrading'],
  [
    'is done, but the latest version is unknown',
    { status: 'completed', latestVersionResolved: false },
    {},
    'unknown',
  ],
  ['has failed and can be tried again', { ...next, status: 'failed' }, {}, 'upgrade_available'],
  ['has failed, and nothing is known of a next one', { status: 'failed' }, {}, 'unknown'],
  ['must be made', { ...next, status: 'force_upgrade' }, {}, 'force_upgrade'],
  ['is known to the service as little', { status: 'unknown', ...next }, {}, 'unknown'],
  ['is called something else', { ...next, status: 'paused' }, {}, 'other'],
  ['is known to the bot alone', null, { isLatestVersion: false, versionUpToDate: true }, 'upgrade_available'],
  ['is known to nobody', null, {}, 'up_to_date'],
])('an upgrade %s', (_name, reply, bot, state) => {
  const status = normalizeUpgradeStatus(reply);
  const version = { reading: 'ready', status, isUpgrading: false } as const;
  expect(upgradeStateOf(version, factsOf(bot))).toBe(state);
});

it.each([
  [{}, ''],
  [{ bindStatus: 'unbound', uiState: 'waiting_scan' }, '当前未绑定微信，暂时无法执行升级。'],
  [{ activeRestartSessionId: 'r1' }, '当前云服务正在重启中，请等待重启完成后再升级。'],
  [{ uiState: 'disconnected' }, '当前微信连接已断开，请先重新连接后再升级。'],
])('with a bot of %j an upgrade waits because of "%s"', (bot, reason) => {
  expect(upgradeBlockedReason(factsOf(bot))).toBe(reason);
});

it('takes the version from whoever knows it', () => {
  expect(currentVersionOf(null, factsOf({}))).toBe('1.0.0');
  expect(currentVersionOf(normalizeUpgradeStatus({ version: ' ' }), factsOf({ version: '1.2.0' }))).toBe(
    '1.2.0',
  );
});

describe('the notes', () => {
  it.each([
    [
      'one by one',
      { summary: '更稳定； 更快;\r\n\n增加了使用微信上传下载文件功能' },
      ['更稳定', '更快', '增加了使用微信上传下载文件功能'],
    ],
    ['without the reason of a failure', { status: 'failed', message: '磁盘已满' }, []],
  ])('come %s', (_name, reply, notes) => {
    expect(upgradeNotes(normalizeUpgradeStatus(reply))).toEqual(notes);
  });
});
