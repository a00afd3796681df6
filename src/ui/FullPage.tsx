import type { ReactNode } from 'react';
import { SafeAreaView, StyleSheet } from './kit';
import { ModalFrame, ModalWindow } from './ModalWindow';

type Props = {
  visible?: boolean;
  onClose(): void;
  appears?: 'slide' | 'fade';
  children: ReactNode;
};

/** A page over the whole screen, clear of the system's bars and the keyboard. */
export function FullPage({ appears = 'slide', children, ...window }: Props) {
  return (
    <ModalWindow {...window} appears={appears}>
      <ModalFrame>{() => <SafeAreaView style={styles.page}>{children}</SafeAreaView>}</ModalFrame>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
