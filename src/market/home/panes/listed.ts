/**
 * Turns a compact text into code and name pairs; the first space ends the code.
 */
export interface Listed {
  code: string;
  name: string;
}

/** Reads "600519.SH 贵州茅台; 000858.SZ 五粮液". */
export const listed = (text: string): Listed[] =>
  text.split(/;\s+/).map((entry) => {
    const [code, ...name] = entry.split(' ');
    return { code, name: name.join(' ') };
  });
