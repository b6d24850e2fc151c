import { request, requestOther } from '~/app/net/requestLayer';

/** The user's own space on the document service. */
const NODE = '/ZoltBrevantWeb/node';

/** The picture of a screenshot, as JPEG in Base64; "" when there is none. */
export async function getBusinessFile(businessFileId: string, fileName = ''): Promise<string> {
  const params = { businessFileId, fileName: [fileName], businessType: 'QarnAI' };
  const reply = await requestOther<{ data?: string[] }>({
    url: `${NODE}/getBusinessFile`,
    method: 'POST',
    params,
  });
  return reply?.data?.[0] ?? '';
}

/** Whether the user may open the file; false also when nobody can tell. */
export async function validateCloudFileId(fileId = ''): Promise<boolean> {
  const reply = await request<{ result?: unknown }>({
    url: `${NODE}/validFileId`,
    method: 'POST',
    params: { fileId },
  });
  return reply?.result === true;
}
