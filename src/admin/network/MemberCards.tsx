import type { ReactNode } from 'react';
import { StyleSheet, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

type Props<Member> = {
  members: readonly Member[];
  /** How high a card is, about. */
  height: number;
  /** What the list tells about a member. */
  children(member: Member): ReactNode;
};

/** The members in one of the console's lists, however many. */
export function MemberCards<Member extends { memberId: string; name: string; email: string }>({
  members,
  height,
  children,
}: Props<Member>) {
  return (
    <LongList
      items={members.map((member) => ({ id: member.memberId, member }))}
      rowHeight={height + styles.card.marginBottom}
    >
      {({ id, member }) => (
        <View key={id} style={styles.card}>
          <View>
            <Written style={styles.name}>{member.name}</Written>
            <Written style={smallPrint}>{member.email}</Written>
          </View>
          {children(member)}
        </View>
      )}
    </LongList>
  );
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    gap: space.s,
    marginBottom: space.m,
    padding: space.m,
  },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
