/** Needs neither the component framework nor the message tables: both may be what failed. */
export function showStartupFailurePage(): void {
  const root = document.getElementById('root');
  if (!root) return;
  try {
    root.innerHTML = `
      <div style="min-height:100vh;display:flex;align-items:center;justify-content:center;background:#fff;font-family:-apple-system,'PingFang SC',sans-serif">
        <div style="width:100%;max-width:280px;text-align:center">
          <div style="font-size:18px;font-weight:600;line-height:26px;color:#111">页面启动失败，请刷新重试</div>
          <div style="margin-top:8px;font-size:14px;line-height:22px;color:#888">如果问题持续，请升级客户端或稍后再试</div>
          <button id="orvex-startup-retry" type="button" style="margin-top:24px;width:100%;height:40px;border:0;border-radius:20px;background:#000;color:#fff;font-size:15px">重新加载</button>
        </div>
      </div>`;
    document.getElementById('orvex-startup-retry')?.addEventListener('click', () => window.location.reload());
  } catch (error) {
    console.error('[orvex-startup] fallback render failed', error);
  }
}
