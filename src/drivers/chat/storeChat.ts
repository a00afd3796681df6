import { changeEvent } from '#/core/screen/changeEvent';
import { chatMerchants, type DriverChatMerchant } from './driverChat';

const read = changeEvent();

/** Messages were read: whoever counts the unread ones counts again. */
export const onChatRead = read.on;
export const emitChatRead = read.emit;

/** What the chat service knows of one store, for one of its drivers. */
export async function storeChat(
  scope: Parameters<typeof chatMerchants>[0],
  merchantId: string,
): Promise<DriverChatMerchant | undefined> {
  const stores = await chatMerchants(scope);
  return stores.find((store) => store.merchantId.toLowerCase() === merchantId.toLowerCase());
}
