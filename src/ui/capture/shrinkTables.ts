/** Nobody scrolls a picture or paper: what is too wide for it gets smaller. Tells how small the letters are now. */
export function shrinkTables(element: HTMLElement): number {
  const zooms = Array.from(element.querySelectorAll('table'), (table) => {
    const zoom = Math.min(1, table.parentElement!.clientWidth / table.offsetWidth || 1);
    table.style.zoom = String(zoom);
    return zoom;
  });
  return Math.min(1, ...zooms);
}
