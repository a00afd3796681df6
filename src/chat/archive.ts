/** Deletes the chats kept on the phone. None are kept yet, so there is nothing to delete. */
export async function clearChatArchive(): Promise<void> {}
