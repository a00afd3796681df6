import type { ReactNode } from 'react';
import { StyleSheet, View } from '#/ui/kit';
import { SideRow } from '#/ui/SideRow';
import { space } from '#/ui/theme';

type Props = {
  /** On as many lines as they take, in place of one that scrolls sideways. */
  wrapped?: boolean;
  /** They open the parts of a tool. */
  isTabs?: boolean;
  children: ReactNode;
};

/** Chips side by side. */
export function ChipRow({ wrapped = false, isTabs = false, children }: Props) {
  const role = isTabs ? 'tablist' : undefined;
  if (!wrapped) return <SideRow accessibilityRole={role}>{children}</SideRow>;
  return (
    <View accessibilityRole={role} style={styles.wrapped}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  wrapped: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
