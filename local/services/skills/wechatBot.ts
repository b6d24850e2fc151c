/*
 * Answers the requests by which a signed-in user binds a WeChat bot, follows the binding, restarts
 * or upgrades the bot's service and unbinds it. Bots are kept in one map by user id; withBot looks
 * one up and settles it before a handler reads it. Starting a binding creates an attempt, whose id
 * the session routes must quote. The token of its code leads to a page where opening answers
 * 'scaned' and submitting answers 'confirmed', which the polling routes then report.
 */
import { outsidePage } from '../../outsidePage';
import { Reply, signedIn, type Call, type Service } from '../../service';
import type { BindAttempt } from '../../wechatBot/BindAttempt';
import { CloudBot, type Restart } from '../../wechatBot/CloudBot';
import { setStepMs } from '../../wechatBot/StepByStep';
import { readPhone } from '../../world';

/** Who has never bound his WeChat has none. */
const bots = new Map<string, CloudBot>();

/**
 * Creates and stores a bot for a user who has none, so calling it is enough to make bots.has true.
 * That is why withBot asks the map first and a mere status query leaves no bot behind.
 */
function botFor(userId: string): CloudBot {
  const bot = bots.get(userId) ?? new CloudBot();
  bots.set(userId, bot);
  return bot.settle();
}

const refuse = (status: number, error: string) => new Reply(status, { error });
const fieldsOf = ({ body }: Call) => Object(body) as Record<string, unknown>;

const withBot = (answer: (bot: CloudBot, call: Call) => unknown, otherwise: unknown = null) =>
  signedIn((call, { userid }) => (bots.has(userid) ? answer(botFor(userid), call) : otherwise));

/** Another user's attempt is as unknown as one that never was. */
const withAttempt = (answer: (attempt: BindAttempt, call: Call) => unknown) =>
  withBot(
    ({ attempt }, call) => {
      // The query wins over the body, so one guard serves GET and POST. A request without an id
      // compares undefined with attempt.id and ends in the 404.
      const id = call.query.get('sessionId') ?? fieldsOf(call).sessionId;
      return attempt && attempt.id === id ? answer(attempt, call) : refuse(404, '绑定会话不存在');
    },
    refuse(404, '绑定会话不存在'),
  );

function describeBot({
  binding,
  attempt,
  restart,
  instanceId,
  version,
  newestVersion,
  isRestarting,
}: CloudBot) {
  // A restart outranks a running attempt, and that outranks the plain binding. An attempt that is
  // over or expired no longer counts, so uiState falls back to binding.
  const isBinding = !!attempt && !attempt.isOver && !attempt.hasExpired;
  return {
    bindStatus: binding,
    uiState: isRestarting ? 'restarting' : isBinding ? attempt.state : binding,
    instanceId,
    activeRestartSessionId: isRestarting ? restart?.id : '',
    message: '',
    runtimeVersion: instanceId && version,
    isLatestVersion: version === newestVersion,
  };
}

/** Where the code leads: to the page on which WeChat asks whether the user agrees. */
const linkOf = ({ headers }: Call, token: string) => `http://${headers.host}/wechat/bot/${token}`;

function describeAttempt(attempt: BindAttempt, call: Call) {
  const { id, state, code } = attempt;
  // States without an entry become 'scanned' through the ?? below. In waiting_scan the step
  // depends on the code: its answer 'scaned' gives 'scanned', none yet gives 'waitScan'.
  const steps: Partial<Record<typeof state, string>> = {
    provisioning: 'provisioning',
    starting: 'provisioning',
    waiting_qrcode: 'waitScan',
    waiting_scan: code?.answer === 'scaned' ? 'scanned' : 'waitScan',
    bound: 'confirmed',
  };
  return {
    sessionId: id,
    uiState: state,
    bindStatus: state === 'bound' ? 'bound' : 'unbound',
    step: steps[state] ?? 'scanned',
    message: '',
    ...(code && { qrcode: code.token, qrUrl: linkOf(call, code.token) }),
  };
}

function newCode(attempt: BindAttempt, call: Call) {
  const code = attempt.newCode();
  return code ? { qrcode: code.token, url: linkOf(call, code.token) } : refuse(409, '当前状态无法生成二维码');
}

function codeStatus(attempt: BindAttempt, { query }: Call) {
  const { code, hasExpired } = attempt;
  // A replaced token counts as expired, just like an attempt whose time is up. With no code and no
  // qrcode parameter, undefined is compared with null and is not equal, so code is present
  // wherever code.answer is read.
  const isCurrent = code?.token === query.get('qrcode');
  return { qrStatus: !isCurrent || hasExpired ? 'expired' : (code.answer ?? 'wait') };
}

/** What hinders a restart, be it for an upgrade or not. */
function hindrance({ binding, restart, isRestarting }: CloudBot): Reply | undefined {
  if (isRestarting) return refuse(409, `云服务重启正在进行中:${restart?.id}`);
  return binding === 'bound' ? undefined : refuse(400, '当前未绑定微信');
}

function describeRestart({ id, course: { step } }: Restart) {
  const isOver = step === 'completed' || step === 'failed';
  return { restartSessionId: id, status: isOver ? step : 'running', step, message: '' };
}

function upgradeStatus({ version, newestVersion, restart }: CloudBot) {
  const isOld = version !== newestVersion;
  const upgrade = restart?.upgradeTo ? describeRestart(restart) : undefined;
  // An upgrade is reported while the bot is old, or once completed. So a failed one reads 'failed'
  // as long as the versions differ and 'up_to_date' when they match; a restart without upgradeTo
  // is ignored here.
  const isTold = upgrade && (isOld || upgrade.status === 'completed');
  return {
    status: isTold ? upgrade.status : isOld ? 'upgrade_available' : 'up_to_date',
    currentVersion: version,
    latestVersion: newestVersion,
    restartSessionId: upgrade?.restartSessionId ?? '',
    message: upgrade?.status === 'failed' ? '新实例未能启动，已恢复原版本' : '',
    summary: isOld ? '增加了使用微信上传下载文件功能；修复了长消息被截断的问题' : '',
  };
}

/** The page on which WeChat asks: opening it is scanning the code. */
const inWechat = (answer: 'scaned' | 'confirmed', words: string) => (call: Call) => {
  // Nobody need be signed in here: the token in the path alone finds the attempt, among the bots
  // of all users. If answer() declines, the reply is the same 404 as for an unknown token.
  const attempt = [...bots.values()]
    .map((bot) => bot.attempt)
    .find((one) => one?.code?.token === call.params.token);
  return attempt?.answer(answer) ? outsidePage('微信', words) : new Reply(404, '二维码已过期');
};

/** What the user does in WeChat, or has done before ("bound"), and how the bot of who is signed in fares. */
function control(call: Call) {
  const { stepMs, bound, scan, confirm, expire, disconnect, upgrade } = fieldsOf(call);
  const { userid } = readPhone().user;
  if (stepMs !== undefined) setStepMs(Number(stepMs));
  if (bound) botFor(userid).bind();
  if (upgrade) botFor(userid).offerUpgrade(upgrade === 'fails');
  const bot = bots.get(userid)?.settle();
  if (expire) bot?.attempt?.expire();
  // A flag that isn't set passes. The chain stops at the first refusal, so scan and confirm can be
  // sent together in that order, but steps already taken stay taken when a later one fails.
  const isDone =
    (!scan || bot?.attempt?.answer('scaned')) &&
    (!confirm || bot?.attempt?.answer('confirmed')) &&
    (!disconnect || bot?.disconnect());
  if (!isDone) return refuse(409, 'There is no code to scan, or nothing to disconnect.');
  return bot ? describeBot(bot) : null;
}

export const service: Service = {
  routes: {
    'GET /api/wx/bot': withBot(describeBot),
    'GET /api/wx/bot/entry': withBot(describeBot),
    'DELETE /api/wx/bot': signedIn((_call, { userid }) => ({ deleted: bots.delete(userid) })),
    'POST /api/wx/bot/unbind': withBot(
      (bot) => {
        bot.unbind();
        return describeBot(bot);
      },
      refuse(404, '当前未绑定微信'),
    ),

    'POST /api/wx/bind/start': signedIn((call, { userid }) =>
      describeAttempt(botFor(userid).beginAttempt(), call),
    ),
    'GET /api/wx/bind/session': withAttempt(describeAttempt),
    'POST /api/wx/qrcode': withAttempt(newCode),
    'GET /api/wx/qr-status': withAttempt(codeStatus),

    'POST /api/wx/runtime/restart': withBot(
      (bot) => hindrance(bot) ?? describeRestart(bot.beginRestart()),
      refuse(400, '当前未绑定微信'),
    ),
    'GET /api/wx/runtime/restart-session': withBot(({ restart }, { query }) =>
      restart?.id === query.get('restartSessionId')
        ? describeRestart(restart)
        : refuse(404, '重启任务不存在'),
    ),

    'GET /api/wx/service-upgrade/status': withBot(upgradeStatus),
    'POST /api/wx/service-upgrade': withBot((bot) => {
      // Compared before hindrance, so a current bot gets this answer even when it is unbound or
      // restarting.
      if (bot.version === bot.newestVersion) return refuse(409, '当前已是最新版本');
      const hindered = hindrance(bot);
      if (hindered) return hindered;
      bot.beginRestart(bot.newestVersion);
      return upgradeStatus(bot);
    }),

    'GET /wechat/bot/:token': inWechat(
      'scaned',
      '<p>允许 Orvex 在微信中为你服务？</p><form method="post"><button>确认绑定</button></form>',
    ),
    'POST /wechat/bot/:token': inWechat('confirmed', '<p>已确认，请返回 Orvex。</p>'),
    'POST /local/wechat': control,
  },
  reset: () => {
    bots.clear();
    setStepMs();
  },
};
