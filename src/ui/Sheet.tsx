import type { ReactNode } from 'react';
import { IconButton } from './IconButton';
import { Pressable, ScrollView, StyleSheet, Text, View } from './kit';
import { ModalFrame, ModalWindow } from './ModalWindow';
import { useLeaving } from './NativeBack';
import { colours, font, radius, space, widest } from './theme';
import { unspoken } from './unspoken';

type Props = {
  visible?: boolean;
  /** The back button, the head's button or a tap beside the sheet. */
  onClose(): void;
  /** Stands above what scrolls, beside a button that closes the sheet. */
  title?: string;
  /** Stands before the title. */
  badge?: ReactNode;
  /** The title is what somebody wrote, and is not translated. */
  written?: boolean;
  appears?: 'slide' | 'fade';
  shade?: number;
  /** How much of the screen it takes at most; a tall one always takes so much. */
  most?: `${number}%`;
  tall?: boolean;
  /** Stays in place below what scrolls. */
  footer?: ReactNode;
  children: ReactNode;
};

/** A sheet at the bottom of the screen, as high as its content needs. */
export function Sheet({ appears = 'slide', shade = 0.7, visible, onClose, ...sheet }: Props) {
  return (
    <ModalWindow appears={appears} onClose={onClose} shade={shade} visible={visible}>
      <ModalFrame>
        {({ top, bottom }) => (
          <View accessibilityViewIsModal style={[styles.screen, { paddingTop: top }]}>
            <Beside isNamed={!sheet.title} onClose={onClose} />
            <SheetBody {...sheet} bottom={bottom} onClose={onClose} />
          </View>
        )}
      </ModalFrame>
    </ModalWindow>
  );
}

/** Closes the sheet by a tap; a screen reader finds it only where no button in the sheet's head does the same. */
function Beside({ isNamed, onClose }: Pick<Props, 'onClose'> & { isNamed: boolean }) {
  const leaving = useLeaving();
  return (
    <Pressable
      accessibilityMessage="Chiudi"
      accessibilityRole="button"
      onPress={() => leaving(onClose)}
      style={() => styles.beside}
      {...(isNamed ? null : unspoken)}
    />
  );
}

type BodyProps = Omit<Props, 'visible' | 'appears' | 'shade'> & { bottom: number };

function SheetBody({ onClose, title, badge, written, most = '88%', tall, ...props }: BodyProps) {
  const { footer, children, bottom } = props;
  const leaving = useLeaving();
  const clear = { paddingBottom: bottom + space.l };
  return (
    <View style={[styles.sheet, { maxHeight: most }, tall && { height: most }]}>
      {title ? (
        <View style={styles.head}>
          {badge}
          <Text
            accessibilityRole="header"
            message={written ? undefined : title}
            numberOfLines={1}
            style={styles.title}
          >
            {/* biome-ignore lint/complexity/noUselessFragments: what stands in one is left as it is */}
            <>{title}</>
          </Text>
          <IconButton
            colour={colours.muted}
            icon="Close"
            message="Chiudi"
            onPress={() => leaving(onClose)}
            size={22}
          />
        </View>
      ) : null}
      <ScrollView
        contentContainerStyle={[styles.content, footer ? null : clear]}
        keyboardShouldPersistTaps="handled"
        style={styles.body}
      >
        {children}
      </ScrollView>
      {footer ? <View style={[styles.footer, clear]}>{footer}</View> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'flex-end' },
  beside: { bottom: 0, left: 0, position: 'absolute', right: 0, top: 0 },
  sheet: {
    ...widest,
    backgroundColor: '#11151e',
    borderTopLeftRadius: radius.large,
    borderTopRightRadius: radius.large,
    overflow: 'hidden',
  },
  head: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: space.s,
    paddingLeft: space.l,
    paddingRight: space.xs,
    paddingTop: space.s,
  },
  title: { color: colours.text, flex: 1, fontSize: font.title, fontWeight: '800' },
  body: { flexGrow: 0, flexShrink: 1 },
  content: { gap: space.m, padding: space.l },
  footer: { gap: space.s, paddingHorizontal: space.l, paddingTop: space.m },
});
