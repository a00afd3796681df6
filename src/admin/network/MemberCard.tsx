import type { ReactNode } from 'react';
import { StyleSheet, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

type Props = { member: { name: string; email: string }; children: ReactNode };

/** A member in one of the console's lists, and what the list tells about them. */
export function MemberCard({ member: { name, email }, children }: Props) {
  return (
    <View style={styles.card}>
      <View>
        <Written style={styles.name}>{name}</Written>
        <Written style={smallPrint}>{email}</Written>
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.medium, gap: space.s, padding: space.m },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
