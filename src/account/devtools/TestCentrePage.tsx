/*
 * Gathers debugging switches, a sample push message and shortcuts to other screens on one page.
 * `Switches` keeps copies of the debug mode and the header's visibility in React state, so a
 * toggle has to write both the setting itself and the copy that is drawn. `testPush` and
 * `openHiddenSettings` need the host app and answer with a toast where it can't help.
 * `QuickRoutes` builds its buttons from the shared menu and the two lists kept here.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { getDebugMode, setDebugMode } from '~/app/base/debugMode';
import { buildPushNotificationConfig } from '~/app/base/links/pushNotification';
import { isHostApp, openScheme } from '~/app/host/hostBridge';
import { navigateOrReuseAssistant } from '~/app/host/navigation/assistantNavigation';
import { hasHostMember, tellHost } from '~/app/host/zlobject';
import { getAppVersion } from '~/app/net/appVersion';
import { Button } from '~/ui/controls/Button';
import { isRouteHeaderVisible, setRouteHeaderVisible } from '~/ui/header/routeHeaderSwitch';
import { showToast } from '~/ui/showToast';
import { AccountPage } from '../AccountPage';
import { MENU_ITEMS } from '../my/menuRegistry';
import { readCachedUserProfile } from '../service/userProfileCache';
import { TestCard } from './TestCard';

/**
 * Used as a router path and, behind a `#`, as the target of the test push, so it has to fit both.
 */
const HOME = '/zoltGPT/true';

/** Experts that float over a screen, by the screen. */
const FLOATING_EXPERTS: [source: string, label: string][] = [
  ['market', '市场专家'],
  ['hot-topics', '话题专家'],
  ['stocks', '自选专家'],
  ['holdings', '持仓专家'],
  ['stock-detail', '个股专家'],
  ['meeting', '会议专家'],
];

/**
 * The paths also serve as React keys, so each may appear only once.
 */
const PAGES: [path: string, label: string][] = [
  ['/work', '团队工作'],
  ['/my', '我的'],
  ['/agent', 'Agent'],
  ['/SharePreview', '分享预览'],
  ['/personalCenter/test/wechat-open-launch-app', '微信开放标签测试'],
  ['/personalCenter/test/skill-tag-input', 'Skill Tag 输入实验'],
  ['/personalCenter/test/all-tag-input', 'All Tag 输入实验'],
];

const stateOf = (isOn: boolean) => (isOn ? '开启' : '关闭');

/**
 * Empties both stores for the whole origin, not just the keys of this page. Values already read
 * into React state stay on screen until they are read again.
 */
function clearStorage(): void {
  // Browsers may throw on access to storage, for instance when site data is blocked. If the first
  // store throws, the second isn't reached.
  try {
    localStorage.clear();
    sessionStorage.clear();
    void showToast('本地缓存已清理');
  } catch {
    void showToast('清理缓存失败');
  }
}

function openHiddenSettings(): void {
  // Asks for the member first, so that the tester gets an explanation where the host doesn't offer
  // it.
  if (hasHostMember('openHideSetting')) tellHost('openHideSetting');
  else void showToast('请在 App 容器内使用（仅调试包可用）');
}

/** The notice that a finished research brings. */
function testPush(): void {
  if (!isHostApp()) {
    void showToast('请在 App 容器内测试推送消息');
    return;
  }
  // Leaves out the query and the current hash: on `/app/index.html?x=1#/my` the link ends in
  // `/app/index.html#/zoltGPT/true`.
  const { origin, pathname } = window.location;
  const { pushNotificationConfig } = buildPushNotificationConfig(
    `${origin}${pathname}#${HOME}`,
    '会话《测试中心》任务完成',
  );
  // The builder may return no config; then nothing is opened and the toast reports the failure.
  // The success toast says only that the scheme was opened, not that the host showed a message.
  if (pushNotificationConfig) openScheme(pushNotificationConfig.url);
  void showToast(pushNotificationConfig ? '已触发测试推送，请留意宿主消息' : '生成推送消息失败');
}

function Switches() {
  const navigate = useNavigate();
  const [version, setVersion] = useState('--');
  const [isDebugging, setDebugging] = useState(() => getDebugMode().value);
  const [hasHeader, setHeader] = useState(isRouteHeaderVisible);
  const [{ displayName }] = useState(readCachedUserProfile);
  // Shows `--` until the version arrives. `void` makes the effect return undefined, since React
  // would take a returned value for a cleanup function.
  useEffect(() => void getAppVersion().then(setVersion), []);

  // `isDebugging` keeps this render's value throughout, so the three lines agree: starting from
  // false, the setting and the copy become true and the toast says 开启.
  const switchDebugging = () => {
    setDebugMode(!isDebugging);
    setDebugging(!isDebugging);
    void showToast(`DBUG 模式已${stateOf(!isDebugging)}`);
  };
  const switchHeader = () => {
    // The copy and the toast follow what the setter returns, not what was asked of it.
    const isShown = setRouteHeaderVisible(!hasHeader);
    setHeader(isShown);
    void showToast(`全局页头已${stateOf(isShown)}`);
  };
  // Each line is its own React key; the differing labels keep the keys apart even when two values
  // are equal, as with two switches that are off.
  const status = [
    `H5 版本：v${version}`,
    `DBUG 模式：${stateOf(isDebugging)}`,
    `全局页头：${stateOf(hasHeader)}`,
    // No build that leaves the house can be blocked by hand.
    `强制访问受限页：${stateOf(false)}`,
    `当前用户：${displayName || '--'}`,
  ];
  return (
    <>
      <TestCard title="环境状态">
        {status.map((line) => (
          <p key={line} className="my-account__test-status">
            {line}
          </p>
        ))}
      </TestCard>
      <TestCard title="快捷开关" description="用于快速验证调试态、全局页头和访问受限页拦截是否生效。">
        <div className="my-account__test-grid">
          <Button kind="filled" onClick={switchDebugging}>
            切换 DBUG
          </Button>
          <Button kind="filled" onClick={switchHeader}>
            切换全局页头
          </Button>
          <Button
            onClick={() => navigateOrReuseAssistant({ path: HOME, navigate: (path) => void navigate(path) })}
          >
            打开首页
          </Button>
          <Button onClick={() => void showToast('仅开发环境支持此开关')}>强制访问受限页</Button>
          <Button onClick={clearStorage}>清本地缓存</Button>
          <Button onClick={openHiddenSettings}>打开隐藏设置</Button>
        </div>
      </TestCard>
    </>
  );
}

function QuickRoutes() {
  const navigate = useNavigate();
  const { t } = useTranslation();
  const openExpert = (source: string) => {
    // Set before navigating, so that the flag is already there when the expert's screen renders.
    window.__orvexFloatingAssistant = true;
    void navigate(`/assets/chat/${source}`);
  };
  return (
    <TestCard title="快捷路由" description="瓷片区菜单编辑的全部入口及常用调试页面快速直达。">
      <div className="my-account__test-grid">
        {MENU_ITEMS.map(({ id, titleKey, route }) => (
          <Button key={id} onClick={() => void navigate(route)}>
            {t(titleKey)}
          </Button>
        ))}
        {FLOATING_EXPERTS.map(([source, label]) => (
          <Button key={source} onClick={() => openExpert(source)}>
            {label}
          </Button>
        ))}
        {PAGES.map(([path, label]) => (
          <Button key={path} onClick={() => void navigate(path)}>
            {label}
          </Button>
        ))}
      </div>
    </TestCard>
  );
}

/** For testers, hence in one language: switches, and ways to what lies several steps away. */
export const TestCentrePage = () => (
  <AccountPage title="测试中心" name="test">
    <Switches />
    <TestCard title="快捷测试" description="复用深度研究完成后的推送消息格式，便于在宿主内快速验收。">
      <Button kind="filled" onClick={testPush}>
        测试推送消息
      </Button>
    </TestCard>
    <QuickRoutes />
  </AccountPage>
);
