/**
 * The app's own files are named by their path below one of two folders of the phone: what lies in "documents"
 * stays until the app deletes it, what lies in "cache" may go whenever the phone needs room.
 * `documents/zefo-chat-outbox/7d1c….json`
 */
export type FilePath = `${'documents' | 'cache'}/${string}`;

/** Refuses a path that could lead out of the two folders: a name may come from a command or a reply. */
export function checkedPath(path: FilePath): FilePath {
  if (!/^(documents|cache)(\/(?!\.)[\w.-]+)+$/.test(path)) throw new Error(`Not a file of the app: ${path}`);
  return path;
}
