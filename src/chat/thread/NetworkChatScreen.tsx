import type { ReactNode } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { SafeAreaView, StyleSheet, View } from '#/ui/kit';
import { ModalWindow } from '#/ui/ModalWindow';
import { space } from '#/ui/theme';
import { ChatHeader, type ChatHeaderProps } from './ChatHeader';
import { useKeyboardSpace } from './useKeyboardSpace';

type Props = ChatHeaderProps & {
  /** The composer: it stays above the keyboard. */
  footer: ReactNode;
  children: ReactNode;
};

/** An open conversation, over the whole screen. */
export function NetworkChatScreen({ footer, children, ...header }: Props) {
  return (
    <ModalWindow appears="fade" onClose={header.onBack}>
      <SafeAreaProvider>
        <SafeAreaView style={styles.whole}>
          <Frame footer={footer} header={<ChatHeader {...header} />}>
            {children}
          </Frame>
        </SafeAreaView>
      </SafeAreaProvider>
    </ModalWindow>
  );
}

type FrameProps = { header: ReactNode; footer: ReactNode; children: ReactNode };

/** Apart from the rest, so that a keyboard that rises draws nothing but the foot anew. */
function Frame({ header, footer, children }: FrameProps) {
  const { frame, onLayout, space: keyboard } = useKeyboardSpace();
  return (
    <View onLayout={onLayout} ref={frame} style={styles.whole}>
      {header}
      <View style={styles.whole}>{children}</View>
      <View style={{ paddingBottom: space.s + keyboard }}>{footer}</View>
    </View>
  );
}

const styles = StyleSheet.create({ whole: { flex: 1 } });
