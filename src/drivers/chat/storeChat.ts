import { chatMerchants, type DriverChatMerchant } from '#/roles/driverChat';

/** What the chat service knows of one store, for one of its drivers. */
export async function storeChat(
  scope: Parameters<typeof chatMerchants>[0],
  merchantId: string,
): Promise<DriverChatMerchant | undefined> {
  const stores = await chatMerchants(scope);
  return stores.find((store) => store.merchantId.toLowerCase() === merchantId.toLowerCase());
}
