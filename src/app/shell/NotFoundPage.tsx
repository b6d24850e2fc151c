/** The address may come from a foreign link, so the text is the same for everyone. */
export function NotFoundPage() {
  return <div className="not-found-page">页面未找到，请检查地址是否正确</div>;
}
