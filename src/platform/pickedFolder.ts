import { Directory, type File } from 'expo-file-system';

export type PickedFolder = {
  /** Puts a new file there, whole or not at all. The phone adds the ending that belongs to the type. */
  write(name: string, type: string, text: string): Promise<void>;
};

/** A folder of the phone's, outside the app, that the person picks; null when they pick none. */
export async function pickFolder(): Promise<PickedFolder | null> {
  const folder = await Directory.pickDirectoryAsync().catch((failure) => {
    if (failure?.code === 'ERR_PICKER_CANCELLED') return null;
    throw failure;
  });
  return folder && { write: async (...file) => writeNew(folder, ...file) };
}

function writeNew(folder: Directory, name: string, type: string, text: string): void {
  const file = folder.createFile(name, type);
  try {
    file.write(text);
  } catch (failure) {
    remove(file);
    throw failure;
  }
}

function remove(half: File): void {
  try {
    half.delete();
  } catch {
    // The folder may be out of reach by now; that the writing failed says more.
  }
}
