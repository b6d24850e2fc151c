import { expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { botDetail } from './botDetail';
import { botFacts } from './botFacts';
import { restartWords, runningRestartIn } from './restart/restartWords';
import type { WxBot } from './wxBotApi';

initTranslations('zh-CN');

it.each([
  ['bound', '403', ''],
  ['failed', '403 Forbidden: ForbiddenZone', ': ForbiddenZone'],
  ['failed', '', '当前绑定状态异常，请先恢复后再重启云服务。'],
  ['restarting', '等待登录成功回调', '正在等待新实例回传运行时就绪状态'],
  ['restarting', '', '当前云服务正在重启中，请等待完成。'],
])('says of a bot that is %s with "%s": "%s"', (uiState, message, words) => {
  expect(botDetail(botFacts({ uiState, message } as WxBot))).toBe(words);
});

it.each([
  [{ step: 'DESTROY_instance' }, '正在销毁旧云服务实例'],
  [{ step: 'prepare_destroy' }, '正在准备重启信息'],
  [{ step: 'destroy_failed' }, '重启失败'],
  [{ step: 'something' }, '重启中...'],
  [{ step: 'destroy', message: '快好了' }, '快好了'],
])('says of a restart at %j: %s', (session, words) => {
  expect(restartWords({ status: 'running', message: '', ...session })).toBe(words);
});

it.each([
  ['云服务重启正在进行中: r1 :请稍候', 'r1'],
  ['云服务重启正在进行中', ''],
  ['不能重启:r1', ''],
])('finds in the refusal "%s" the restart "%s"', (refusal, id) => {
  expect(runningRestartIn(refusal)).toBe(id);
});
