import { CUSTOMER_SERVICE_LINK } from '~/app/base/settings';
import { qrPicture } from '~/ui/pictures/qrPicture';

/** The code that leads to our customer service, as a picture to keep. */
export const drawSupportCode = (): Promise<HTMLCanvasElement> => qrPicture(CUSTOMER_SERVICE_LINK);
