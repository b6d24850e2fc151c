/*
 * Lets a tester try WeChat's open-launch tag in three steps: get a signature, configure the JS-SDK
 * with it, then tap the tag. One `fields` object holds the inputs, whether typed or fetched, and
 * `check` turns it into either a setup for `configure` or a message to show. The tag is mounted
 * once `useWechatTest` reports ready, and its events go to the same `log` that was handed to that
 * hook.
 */
import { useState } from 'react';
import { WECHAT } from '~/app/base/settings';
import { fetchWechatSignature } from '~/app/host/wechat/fetchWechatSignature';
import { getWechatConfig, getWechatSignUrl } from '~/app/host/wechat/getWechatConfig';
import { isWechatBrowser } from '~/app/host/wechat/isWechatBrowser';
import { Button } from '~/ui/controls/Button';
import { FormField } from '~/ui/controls/FormField';
import { TextArea } from '~/ui/controls/TextArea';
import { showToast } from '~/ui/showToast';
import { AccountPage } from '../AccountPage';
import { getSignatureConfig } from './getSignatureConfig';
import { OpenLaunchTag } from './OpenLaunchTag';
import './OpenLaunchAppPage.css';
import { TestCard } from './TestCard';
import { useEventLog } from './useEventLog';
import { wechatErrorText, useWechatTest } from './useWechatTest';

/**
 * Bounds typing in the two AppID inputs. Browsers don't apply `maxLength` to a value set by code,
 * so a fetched AppID isn't cut.
 */
const APP_ID_LENGTH = 128;
const EXTINFO_LENGTH = 1024;
const SIGNATURE_LENGTH = 4096;

const { launchAppId, samplePage } = WECHAT;

/**
 * The target app and a sample `extinfo` are filled in from the start, which leaves the test AppID
 * and the signature to be fetched or typed.
 */
const BEGINNING = {
  testAppId: '',
  launchAppId,
  extinfo: JSON.stringify({ v: 1, action: 'open_url', url: samplePage }),
  signature: '',
};

/** For testers: opens the phone app from WeChat, step by step. */
export function OpenLaunchAppPage() {
  const { events, log } = useEventLog();
  const { text: status, isReady, configure } = useWechatTest(log);
  const [isInWechat] = useState(() => isWechatBrowser());
  const [fields, setFields] = useState(BEGINNING);
  const [hint, setHint] = useState('');
  // Merges into the latest state, not into that of the render that made the call. `fill` gets here
  // after an await, and `extinfo` typed in the meantime would be lost if it spread an older
  // `fields`.
  const change = (patch: Partial<typeof BEGINNING>) => setFields((before) => ({ ...before, ...patch }));

  // Reports progress and outcome through `hint`. Fields change only after the fetch has succeeded,
  // so a failure leaves what the tester had.
  const fill = async () => {
    setHint('正在获取测试信息…');
    try {
      const request = { apiUrl: getWechatConfig().signatureApiUrl, signUrl: getWechatSignUrl() };
      // Takes the reply apart: `appId` has an input of its own, and the rest becomes the signature
      // JSON. A reply with `appId` "wx1" and `timestamp` "1" puts "wx1" into `testAppId` and
      // `"timestamp": "1"` into the JSON.
      const { appId, ...signed } = await fetchWechatSignature(request);
      // `launchAppId` here is the constant from the settings, not the field, so filling in
      // replaces a target typed by hand; `extinfo` stays as it is.
      change({ testAppId: appId, launchAppId, signature: JSON.stringify(signed, null, 2) });
      setHint('测试信息已自动填充，请点击第 2 步继续。');
    } catch (error) {
      setHint(`自动填充失败：${wechatErrorText(error)}`);
    }
  };
  // The first unmet condition wins, so the tester mends one thing at a time. `extinfo` and the
  // target AppID aren't part of the setup that is returned; they are checked here because the tag
  // in the last card takes them from the fields.
  const check = (): ReturnType<typeof getSignatureConfig> => {
    if (!isInWechat) return { error: '请在微信内打开此页进行开放标签联调。' };
    if (!fields.extinfo.trim()) return { error: '请填写 extinfo。' };
    if (!fields.launchAppId.trim()) return { error: '请填写 Orvex AppID。' };
    return getSignatureConfig(fields.signature, fields.testAppId);
  };
  const start = () => {
    const { value, error = '' } = check();
    // Not awaited: how the configuration goes is shown by `status` and `isReady`, which come from
    // the hook.
    if (value) void configure(value);
    else void showToast(error);
  };

  return (
    <AccountPage title="微信开放标签测试" name="open-launch">
      <TestCard title="运行状态">
        <p className="my-account__test-status">微信环境：{isInWechat ? '是' : '否'}</p>
        <p className="my-account__test-status">JS-SDK：{status}</p>
        <ol className="open-launch__events" role="log">
          {events.map(({ id, time, text }) => (
            <li key={id}>
              <time>{time}</time> {text}
            </li>
          ))}
          {!events.length && <li>尚未收到开放标签事件</li>}
        </ol>
      </TestCard>
      <TestCard
        title="测试参数"
        description="可手工填写测试信息，也可以点击“自动填充测试信息”获取公众号 AppID、目标 Orvex AppID 和签名 JSON。测试 AppID 用于微信签名，Orvex AppID 用于开放标签唤起。"
      >
        <FormField label="测试 AppID">
          <input
            maxLength={APP_ID_LENGTH}
            placeholder="公众号 AppID（wx…）"
            value={fields.testAppId}
            onChange={({ target }) => change({ testAppId: target.value })}
          />
        </FormField>
        <FormField label="Orvex AppID">
          <input
            maxLength={APP_ID_LENGTH}
            placeholder="目标 Orvex AppID（wx…）"
            value={fields.launchAppId}
            onChange={({ target }) => change({ launchAppId: target.value })}
          />
        </FormField>
        <FormField label="extinfo">
          <TextArea
            rows={4}
            maxLength={EXTINFO_LENGTH}
            value={fields.extinfo}
            onChange={(extinfo) => change({ extinfo })}
          />
        </FormField>
        <FormField label="JS-SDK 签名 JSON">
          <TextArea
            rows={5}
            maxLength={SIGNATURE_LENGTH}
            placeholder={JSON.stringify({ timestamp: '', nonceStr: '', signature: '' }, null, 2)}
            value={fields.signature}
            onChange={(signature) => change({ signature })}
          />
        </FormField>
        <Button className="open-launch__step" onClick={() => void fill()}>
          1、自动填充测试信息
        </Button>
        <Button kind="filled" className="open-launch__step" onClick={start}>
          2、加载并配置微信 JS-SDK
        </Button>
        {hint && (
          <p className="my-account__test-status" role="status">
            {hint}
          </p>
        )}
      </TestCard>
      <TestCard title="wx-open-launch-app">
        {isReady ? (
          <OpenLaunchTag appId={fields.launchAppId.trim()} extinfo={fields.extinfo.trim()} onEvent={log} />
        ) : (
          <p className="my-account__test-status">
            完成微信环境检测、签名配置和 wx.ready 后，测试开放标签会显示在这里。
          </p>
        )}
      </TestCard>
    </AccountPage>
  );
}
