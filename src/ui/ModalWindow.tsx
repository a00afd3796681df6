import { type ReactNode, useState } from 'react';
import { SafeAreaProvider, useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardAvoidingView, Modal, ScrolledIn, StyleSheet, View } from './kit';
import { Back, backLevel, backTable, useCover, useNativeBack } from './NativeBack';
import { colours, widest } from './theme';

type Props = {
  visible?: boolean;
  /** The back button was pressed, and nothing inside the window took it. */
  onClose(): void;
  appears: 'slide' | 'fade';
  /** How dark the app behind it becomes, from 0 to 1. Without it the window hides the app. */
  shade?: number;
  children: ReactNode;
};

/**
 * A window over everything else, on which sheets, dialogs and full pages stand. Its content belongs into a
 * `ModalFrame`.
 */
export function ModalWindow({ visible = true, onClose, appears, shade, children }: Props) {
  // The phone gives the back button to the window alone, so what is open inside it is asked here.
  const [back] = useState(backTable);
  useCover(visible);
  // A push that opens something else takes the window along, and what is written in it.
  useNativeBack(visible, back.ask, backLevel.shell, true);
  // Mounted only while it shows: a later window then lies above the earlier ones in the browser too.
  if (!visible) return null;
  return (
    <Modal
      animationType={appears}
      navigationBarTranslucent
      onRequestClose={() => back.press() || onClose()}
      statusBarTranslucent
      transparent={shade !== undefined}
    >
      <Back value={back}>
        <ScrolledIn value={null}>
          <View
            style={[
              styles.whole,
              { backgroundColor: shade === undefined ? colours.ground : `rgba(0,0,0,${shade})` },
            ]}
          >
            {shade === undefined ? <View style={styles.page}>{children}</View> : children}
          </View>
        </ScrolledIn>
      </Back>
    </Modal>
  );
}

type Insets = { top: number; bottom: number };

/**
 * The room for a window's content. The phone draws its keyboard over a window, and the app's own insets don't hold
 * in it: the frame ends where the keyboard begins, and measures what the system's bars cover of it.
 */
export function ModalFrame({ children }: { children(insets: Insets): ReactNode }) {
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.whole}>
      <SafeAreaProvider>
        <Measured>{children}</Measured>
      </SafeAreaProvider>
    </KeyboardAvoidingView>
  );
}

function Measured({ children }: { children(insets: Insets): ReactNode }) {
  const { top, bottom } = useSafeAreaInsets();
  return children({ top, bottom });
}

const styles = StyleSheet.create({ whole: { flex: 1 }, page: { ...widest, flex: 1 } });
