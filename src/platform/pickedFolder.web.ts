import type { PickedFolder } from './pickedFolder';

/** A browser's page has its downloads. */
export async function pickFolder(): Promise<PickedFolder | null> {
  return {
    async write(name, type, text) {
      const link = document.createElement('a');
      link.href = URL.createObjectURL(new Blob([text], { type }));
      link.download = `${name}.${type.split('/')[1]}`;
      link.click();
      setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
    },
  };
}
