/** The name of a file or folder as it is kept. Fails with a text for the user. */
export function validateCloudEntryName(text: string): string {
  const name = text.trim();
  if (/^\.{0,2}$|[\\/]/.test(name)) throw new Error('请输入有效的文件或目录名称');
  return name;
}
