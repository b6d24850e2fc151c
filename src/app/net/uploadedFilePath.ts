/**
 * Where a file that went up from the message box or the phone is read, on the page's own origin. The service reads the
 * name in a stricter way than `encodeURIComponent` writes it.
 */
export function uploadedFilePath(name: string, fileId: string): string {
  const strict = encodeURIComponent(name).replace(
    /[!'()*]/g,
    (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`,
  );
  return `/ZoltBrevantWeb/node/getFileStream/${strict}?fileId=${encodeURIComponent(fileId)}`;
}
