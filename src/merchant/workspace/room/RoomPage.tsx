import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { space } from '#/ui/theme';

/** A tool of the dining room. Why a press did nothing stays in sight, since the buttons stand far down. */
export function RoomPage({ error, children }: { error: string; children: ReactNode }) {
  return (
    <View style={styles.screen}>
      <ScrollView contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
        {children}
      </ScrollView>
      {error ? (
        <View style={styles.error}>
          <Notice message={error} />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  page: { gap: space.m, padding: space.l, paddingTop: space.s },
  error: { paddingHorizontal: space.l, paddingVertical: space.s },
});
