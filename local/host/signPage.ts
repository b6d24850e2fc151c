/** How WeChat's server and its script agree on a page: both know what makes a signature. */
export function signPage(url: string, timestamp: string, nonceStr: string): string {
  let hash = 5381;
  for (const character of `jsapi ${nonceStr} ${timestamp} ${url}`)
    hash = (hash * 33 + character.charCodeAt(0)) % 4_294_967_296;
  return hash.toString(16);
}
