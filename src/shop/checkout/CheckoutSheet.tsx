import { type ComponentRef, type ReactNode, useLayoutEffect, useRef } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View } from '#/ui/kit';
import { ModalFrame, ModalWindow } from '#/ui/ModalWindow';
import { useLeaving } from '#/ui/NativeBack';
import { PageContent } from '#/ui/pageTop';
import { widest } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { InkIcon } from '../look/ShopIcon';
import { shopColors } from '../look/shopColors';

type FrameProps = {
  title: string;
  /** Without it the title stands alone, in the middle; an empty one still makes the head of a receipt. */
  subtitle?: string;
  onClose(): void;
  /** Stays in place below what scrolls. */
  footer: ReactNode;
  children: ReactNode;
};

/** The sheet of the cart, and of the order's review. */
export function CheckoutSheet({ visible, ...frame }: FrameProps & { visible: boolean }) {
  return (
    <ModalWindow appears="slide" onClose={frame.onClose} shade={0} visible={visible}>
      <ModalFrame>{() => <CheckoutSheetFrame {...frame} />}</ModalFrame>
    </ModalWindow>
  );
}

export function CheckoutSheetFrame({ title, subtitle, onClose, footer, children }: FrameProps) {
  const insets = useSafeAreaInsets();
  const height = Math.max(320, useWindowDimensions().height - insets.top - 12);
  const body = useRef<ComponentRef<typeof ScrollView>>(null);
  const isReceipt = subtitle !== undefined;
  const leaving = useLeaving();
  // The review takes the place of the cart, and is read from its top.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each of the two
  useLayoutEffect(() => body.current?.scrollTo({ animated: false, y: 0 }), [isReceipt]);
  return (
    <View style={styles.shade}>
      <View accessibilityViewIsModal style={[styles.sheet, { height }]}>
        <View style={styles.head}>
          {isReceipt ? (
            <ReceiptHead subtitle={subtitle} title={title} />
          ) : (
            <Text accessibilityRole="header" style={styles.plainTitle}>
              {title}
            </Text>
          )}
          <Pressable
            accessibilityLabel="Chiudi"
            accessibilityRole="button"
            hitSlop={12}
            onPress={() => leaving(onClose)}
            style={styles.close}
          >
            <InkIcon color={shopColors.muted} name="close" />
          </Pressable>
        </View>
        <ScrollView
          contentContainerStyle={styles.content}
          keyboardShouldPersistTaps="handled"
          ref={body}
          style={styles.body}
        >
          <PageContent page={body}>{children}</PageContent>
        </ScrollView>
        <View style={[styles.footer, { paddingBottom: insets.bottom + 16 }]}>{footer}</View>
      </View>
    </View>
  );
}

function ReceiptHead({ title, subtitle }: { title: string; subtitle: string }) {
  return (
    <>
      <View style={styles.badge}>
        <InkIcon color={shopColors.red} name="receipt" size={20} />
      </View>
      <View style={styles.titles}>
        <Text accessibilityRole="header" style={styles.title}>
          {title}
        </Text>
        {subtitle ? (
          <Written numberOfLines={1} style={styles.subtitle}>
            {subtitle}
          </Written>
        ) : null}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  shade: { backgroundColor: '#000a', flex: 1, justifyContent: 'flex-end' },
  sheet: {
    ...widest,
    backgroundColor: shopColors.background,
    borderColor: shopColors.border,
    borderTopLeftRadius: 32,
    borderTopRightRadius: 32,
    borderTopWidth: 1,
    // The keyboard may take some of its height.
    flexShrink: 1,
    overflow: 'hidden',
  },
  head: {
    alignItems: 'center',
    borderBottomColor: shopColors.border,
    borderBottomWidth: 1,
    flexDirection: 'row',
    gap: 12,
    minHeight: 68,
    paddingHorizontal: 18,
    paddingVertical: 12,
  },
  title: { color: shopColors.text, fontSize: 20, fontWeight: '700' },
  content: { gap: 14, padding: 16 },
  footer: {
    borderTopColor: shopColors.border,
    borderTopWidth: 1,
    gap: 10,
    paddingHorizontal: 16,
    paddingTop: 12,
  },
  body: { flex: 1 },
  badge: {
    alignItems: 'center',
    backgroundColor: '#2a1520',
    borderRadius: 12,
    height: 40,
    justifyContent: 'center',
    width: 40,
  },
  titles: { flex: 1 },
  subtitle: { color: shopColors.muted, fontSize: 12 },
  plainTitle: {
    color: shopColors.text,
    flex: 1,
    fontSize: 18,
    fontWeight: '700',
    // As far from the left as the close button keeps it from the right.
    paddingLeft: 34,
    textAlign: 'center',
  },
  close: { padding: 0 },
});
