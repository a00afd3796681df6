import type { ReactNode } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { KeyboardAvoidingView, Modal, SafeAreaView, StyleSheet } from '#/ui/kit';
import { colours } from '#/ui/theme';

type Props = {
  /** False while the host hides the panel; what was written stays. */
  visible: boolean;
  onClose(): void;
  children: ReactNode;
};

/** A page over the whole screen. The phone draws its keyboard over the app: the page ends where it begins. */
export function FullPage({ visible, onClose, children }: Props) {
  return (
    <Modal animationType="slide" onRequestClose={onClose} visible={visible}>
      <SafeAreaProvider>
        <KeyboardAvoidingView behavior="padding" style={styles.whole}>
          <SafeAreaView style={styles.page}>{children}</SafeAreaView>
        </KeyboardAvoidingView>
      </SafeAreaProvider>
    </Modal>
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  page: { backgroundColor: colours.ground, flex: 1 },
});
