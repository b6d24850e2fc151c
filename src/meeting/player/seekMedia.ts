/** Moves the film, or has it begin there: phones forget a place that is named before they know how long it is. */
export function seekMedia(media: HTMLMediaElement | null, seconds: number): void {
  if (!media) return;
  const move = () => {
    media.currentTime = seconds;
  };
  if (media.readyState) move();
  else media.addEventListener('loadedmetadata', move, { once: true });
}
