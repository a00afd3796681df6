/*
 * Draws one row with an avatar, a name, an optional note and whatever controls the caller passes
 * as children, and also the box for an empty list. Both the friends' and the nearby lists are
 * built from these two.
 */
import type { ReactNode } from 'react';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

type Props = { memberId: string; name: string; isFriend: boolean; note?: string; children?: ReactNode };

/** A person with what can be done about them at the end of the line. */
export function Person({ memberId, name, isFriend, note, children }: Props) {
  // The colour of the avatar tells friends from others. An empty name gets the general word as a
  // message, while a real name is written as it is; an empty note adds no line.
  return (
    <View style={styles.row}>
      <MemberAvatar color={isFriend ? '#16a34a' : '#2563eb'} id={memberId} name={name} size={40} />
      <View style={styles.words}>
        {name ? (
          <Written numberOfLines={1} style={styles.name}>
            {name}
          </Written>
        ) : (
          <Text message="Giocatore" style={styles.name} />
        )}
        {note ? <Text style={smallPrint}>{note}</Text> : null}
      </View>
      {children}
    </View>
  );
}

/** Stands where nobody is yet. */
export function NobodyYet({ message }: { message: string }) {
  return (
    <View style={styles.empty}>
      <ShellIcon color={colours.muted} name="UserPlus" size={26} />
      <Text message={message} style={styles.emptyText} />
    </View>
  );
}

/**
 * The words take all the width left over, which pushes the children to the end of the row.
 */
const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 52 },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  empty: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    gap: space.s,
    padding: space.l,
  },
  emptyText: { ...smallPrint, textAlign: 'center' },
});
