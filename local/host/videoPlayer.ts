interface VideoRequest {
  requestId: string;
  mode: 'inlineFullscreen' | 'pictureInPicture';
  mediaUrl: string;
  currentTime: number;
  playing: boolean;
}

/** Windows by the request that opened them; the page's own player goes on in full screen, so there is none then. */
const open = new Map<string, HTMLVideoElement | undefined>();

function report(requestId: string, state: string, more: object = {}): void {
  const video = open.get(requestId);
  const detail = { requestId, state, currentTime: video?.currentTime ?? 0, playing: !video?.paused, ...more };
  window.dispatchEvent(new CustomEvent('orvex:meeting-video-state', { detail }));
}

function end(requestId: string, state: string, more?: object): boolean {
  if (!open.has(requestId)) return false;
  report(requestId, state, more);
  open.get(requestId)?.parentElement?.remove();
  open.delete(requestId);
  return true;
}

function showWindow({ requestId, mediaUrl, currentTime, playing }: VideoRequest): void {
  const frame = document.createElement('div');
  frame.id = 'local-host-video';
  frame.style.cssText =
    'position:fixed;right:12px;bottom:96px;z-index:9999;width:200px;border-radius:10px;overflow:hidden;background:#000;box-shadow:0 4px 24px #0006';
  const video = document.createElement('video');
  video.src = mediaUrl;
  video.playsInline = true;
  video.style.cssText = 'display:block;width:100%';
  const close = document.createElement('button');
  close.textContent = '×';
  close.setAttribute('aria-label', '关闭画中画');
  close.style.cssText =
    'position:absolute;top:4px;right:4px;width:32px;height:32px;border:0;border-radius:16px;background:#0008;color:#fff;font:20px sans-serif';
  close.onclick = () => end(requestId, 'closed');
  frame.append(video, close);
  open.set(requestId, video);
  video.onloadedmetadata = () => {
    video.currentTime = currentTime;
    report(requestId, 'ready');
    if (playing) void video.play();
  };
  video.onseeked = () => {
    document.body.append(frame);
    report(requestId, 'pictureInPictureStarted');
    video.onseeked = null;
  };
  video.onplay = () => report(requestId, 'playing');
  video.onpause = () => report(requestId, 'paused');
  video.onended = () => end(requestId, 'ended');
  video.onerror = () => end(requestId, 'failed', { errorCode: 'media' });
}

/** With `?video=1` the phone shows films of meetings itself: in full screen, or in a small window over everything. */
export const videoMembers = {
  openMeetingVideo: (request: VideoRequest) => {
    if (request.mode === 'pictureInPicture') showWindow(request);
    else open.set(request.requestId, undefined);
    return JSON.stringify({ accepted: true });
  },
  closeMeetingVideo: ({ requestId }: { requestId: string }) => end(requestId, 'closed'),
};
