declare global {
  interface Window {
    /** Hosts whose web view can hand files to a page's own inputs say so here. */
    orvexFileChooser?: { getCapabilities?: () => unknown };
  }
}

/** Whether a tap on a file input of the page opens a choice of files: browsers do, and some hosts. */
export function isFileInputChooserCapable(): boolean {
  if (!window.zlobject) return true;
  try {
    const answer: unknown = JSON.parse(String(window.orvexFileChooser?.getCapabilities?.()));
    const can = Object(answer) as Record<string, unknown>;
    return (
      can.protocol === 'orvex-file-chooser' &&
      can.version === 1 &&
      can.delivery === 'file-input' &&
      [can.multiple, can.accept, can.capture].every((ability) => ability === true)
    );
  } catch {
    return false;
  }
}
