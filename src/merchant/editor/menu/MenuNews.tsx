/*
 * Shows the editor's error, its confirmation and a note on the kept command, with a button that
 * resumes a held sending. The button stays visible but disabled while resuming isn't possible.
 */
import { DamagedNote } from '#/ui/DamagedNote';
import { StyleSheet, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { space } from '#/ui/theme';
import { CatalogButton } from './CatalogButton';
import type { MenuEditor } from './useMenuEditor';

/** What became of the last change, and the way on with one that nobody has confirmed. */
export function MenuNews({ editor }: { editor: MenuEditor }) {
  const { error, confirmation, command, isHeld, resumable, resume } = editor;
  // Without this the view's padding would leave an empty strip when there is nothing to tell.
  if (!error && !confirmation && !isHeld) return null;
  return (
    <View style={styles.news}>
      <Notice message={error} />
      <Notice kind="good" message={confirmation} />
      <DamagedNote command={command} />
      {isHeld ? (
        <CatalogButton disabled={!resumable} kind="main" label="Riprendi lo stesso invio" onPress={resume} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  news: { gap: space.s, paddingBottom: space.s, paddingHorizontal: space.l, paddingTop: space.s },
});
