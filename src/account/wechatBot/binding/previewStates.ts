import { SAMPLE_BINDING_LINK } from '~/app/base/settings';
import type { BindView } from './BindView';

const bindUrl = SAMPLE_BINDING_LINK;

/** What testers can have the dialog show, each with its name; without a view of its own it shows what is the case. */
export const PREVIEW_STATES: readonly { label: string; view?: BindView; canStart?: boolean }[] = [
  { label: '真实接口' },
  { label: '加载中', view: { isLoading: true } },
  { label: '开始绑定界面', view: { showStartBinding: true }, canStart: true },
  { label: '未绑定(名额已满)', view: {} },
  { label: '分配资源', view: { step: 'provisioning' } },
  { label: '启动服务', view: { step: 'starting' } },
  { label: '生成二维码', view: { step: 'generating' } },
  { label: '等待扫码', view: { step: 'waitScan', bindUrl } },
  { label: '已扫码', view: { step: 'scanned', bindUrl } },
  { label: '二维码过期', view: { step: 'expired', bindUrl } },
  { label: '失败', view: { step: 'failed', failedStep: 'waitScan', bindUrl } },
  { label: '已绑定', view: { isBound: true } },
  { label: '已断开', view: { isDisconnected: true } },
];
