import { settings } from '#/core/settings';
import { launch } from '#/platform/updates';

type Build = { version: string; commit: string; embedded: boolean; updateId: string | null };

/** Which build runs, in one line: version, commit, and whether an update replaced the package's scripts. */
export function buildSummary({ version, commit, embedded, updateId }: Build): string {
  const source = /^[0-9a-f]{40}$/i.test(commit) ? ` · ${commit.slice(0, 7).toLowerCase()}` : '';
  const scripts = embedded ? ' · APK' : ` · OTA ${(updateId ?? '').slice(0, 8)}`;
  return `ANDROID · ${version.replace(/\.0$/, '')}${source}${scripts} · PUSH ON`;
}

export const runningBuild = buildSummary({ ...settings, ...launch });
