/*
 * Lists the made-up people with their avatars, and below them a section that always fails. Members
 * reads the identity from the provider around it, hands the token getter to each avatar and marks
 * the signed-in person's row. Broken throws while it renders, which gives SectionBoundary a
 * failure to catch.
 */
import { settings } from '#/core/settings';
import { IdentityProvider, useIdentity } from '#/platform/identity';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { SafeAreaView, StyleSheet, Text, View } from '#/ui/kit';
import { SectionBoundary } from '#/ui/SectionBoundary';
import { colours, font, space } from '#/ui/theme';
import { people } from '../../circuit/town/people';

/** The circuit's people as the app shows them. Sign in to the app first: photos are for members. */
export function AvatarsExample() {
  return (
    <IdentityProvider clientId="" domain="">
      <SafeAreaView style={styles.page}>
        <Members />
        <SectionBoundary label="Il mio profilo" onClose={() => {}}>
          <Broken />
        </SectionBoundary>
      </SafeAreaView>
    </IdentityProvider>
  );
}

function Members() {
  const { accessToken, subject } = useIdentity();
  // The subject, not the member id, tells which row is the signed-in person: that one gets the
  // gold ring. Only the first avatar has size 84, the rest 48.
  return people.map(({ memberId, name, subject: own, about }, place) => (
    <View key={own} style={styles.row}>
      <MemberAvatar
        getToken={accessToken}
        id={memberId}
        name={name}
        origin={settings.origin ?? undefined}
        ring={own === subject ? colours.gold : undefined}
        self={own === subject}
        size={place === 0 ? 84 : 48}
      />
      <View>
        <Text style={styles.name}>{name}</Text>
        <Text style={styles.about}>{about}</Text>
      </View>
    </View>
  ));
}

function Broken(): never {
  throw new Error('Una sezione che non si può disegnare');
}

const styles = StyleSheet.create({
  page: { backgroundColor: colours.ground, flex: 1, gap: space.s, padding: space.l },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  about: { color: colours.muted, fontSize: font.small },
});
