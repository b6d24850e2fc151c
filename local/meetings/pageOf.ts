/** The page that a request names, as the meeting service answers it. */
export function pageOf<Row>(rows: Row[], { pageNum, pageSize }: Record<string, unknown>, limit = 50) {
  const size = Math.min(limit, Math.max(1, Number(pageSize) || limit));
  const page = Math.max(1, Number(pageNum) || 1);
  return {
    list: rows.slice((page - 1) * size, page * size),
    totalSize: rows.length,
    pageNum: page,
    pageSize: size,
    totalPage: Math.max(1, Math.ceil(rows.length / size)),
  };
}
