import { ActivityIndicator, StyleSheet, View } from './kit';
import { space } from './theme';

/** Stands in the place of what is being read. */
export function Spinner({ accessibilityMessage }: { accessibilityMessage: string }) {
  return (
    <View style={styles.spinner}>
      <ActivityIndicator accessibilityMessage={accessibilityMessage} size="large" />
    </View>
  );
}

const styles = StyleSheet.create({
  spinner: { alignItems: 'center', justifyContent: 'center', padding: space.xl },
});
