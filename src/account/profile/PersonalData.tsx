import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useLatest } from '#/core/screen/useLatest';
import { StyleSheet, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { PersonalProfileEditor } from './PersonalProfileEditor';
import type { ProfileReading } from './PersonalProfilePanel';
import { ProfileDetails } from './ProfileDetails';
import type { Beginning } from './useProfileEditor';

type Props = {
  origin: string;
  getToken: GetToken;
  profile: ProfileReading;
  isClosed: boolean;
};

/** What the circuit keeps about the member, to be changed where the service allows it. */
export function PersonalData({ origin, getToken, profile, isClosed }: Props) {
  const { value, loading, read, refresh } = profile;
  const latest = useLatest(profile);
  const [height, setHeight] = useState(0);
  const [beginning, setBeginning] = useState<Beginning>();
  const [openings, setOpenings] = useState(0);
  /** What was shown until it had to be read again: a page that isn't in sight hears of that only later. */
  const [outdated, setOutdated] = useState<ProfileReading>();

  // A profile read again keeps its place on the page: the person is still at the end of the form.
  if (loading || profile === outdated) {
    return (
      <View style={[styles.reading, { minHeight: height }]}>
        <Spinner accessibilityMessage="Caricamento dati personali" />
      </View>
    );
  }
  // What became of a change is told also where the profile can't be read after it.
  if (!value) return <Notice kind={beginning?.message.kind} message={beginning?.message.text ?? ''} />;
  if (value.editing === 'read_only') return <ProfileDetails profile={value} />;
  return (
    <View onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
      <PersonalProfileEditor
        beginning={beginning}
        embedded
        getToken={getToken}
        isClosed={isClosed}
        key={openings}
        onClose={() => {}}
        onSaved={(next) => {
          setBeginning(next);
          setOpenings((now) => now + 1);
          setOutdated(latest.current);
          void read();
        }}
        origin={origin}
        profile={value}
        refresh={refresh}
      />
    </View>
  );
}

const styles = StyleSheet.create({ reading: { justifyContent: 'flex-end' } });
