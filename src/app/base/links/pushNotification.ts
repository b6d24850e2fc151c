interface PushNotificationConfig {
  pushNotification?: { url: string };
  pushNotificationConfig?: { url: string };
}

/** Leads from the notification back into the conversation. */
function chatLink(contextId: string, source: string): string {
  const query = new URLSearchParams({ contextId, from: 'scheduledPush', ...(source && { source }) });
  return `${window.location.origin}${window.location.pathname}#/zoltGPT/true?${query}`;
}

/** Asks the agent service to notify the phone when a long task has ended; empty when there is nowhere to lead to. */
export function buildPushNotificationConfig(
  redirectUrl: string | null | undefined,
  content = '',
  agentId = '',
  contextId = '',
  source = '',
): PushNotificationConfig {
  if (!redirectUrl) return {};
  const query = new URLSearchParams({
    tunnels: 'alert,sky',
    'alert.redirectUrl': redirectUrl,
    'alert.content': content,
    'alert.TargetApp': '5',
  });
  if (agentId) query.set('agentId', agentId);
  if (contextId) {
    query.set('contextId', contextId);
    const jump = { operate: 'pagejump', data: { mainUrl: chatLink(contextId, source) } };
    query.set('redictMobileContent', JSON.stringify(jump));
  }
  const target = { url: `zoltagent://pushNotification/task/status-update?${query}` };
  return { pushNotification: target, pushNotificationConfig: target };
}
