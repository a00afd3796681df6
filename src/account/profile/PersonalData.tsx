import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { StyleSheet, View } from '#/ui/kit';
import { Spinner } from '#/ui/Spinner';
import { PersonalProfileEditor } from './PersonalProfileEditor';
import type { ProfileReading } from './PersonalProfilePanel';
import { ProfileDetails } from './ProfileDetails';
import type { Message } from './useProfileEditor';

type Props = {
  origin: string;
  getToken: GetToken;
  profile: ProfileReading;
};

/** What the circuit keeps about the member, to be changed where the service allows it. */
export function PersonalData({ origin, getToken, profile: { value, loading, read, refresh } }: Props) {
  const [height, setHeight] = useState(0);
  const [message, setMessage] = useState<Message>();

  // A profile read again keeps its place on the page: the person is still at the end of the form.
  if (loading) {
    return (
      <View style={[styles.reading, { minHeight: height }]}>
        <Spinner accessibilityMessage="Caricamento dati personali" />
      </View>
    );
  }
  if (!value) return null;
  if (value.editing === 'read_only') return <ProfileDetails profile={value} />;
  return (
    <View onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
      <PersonalProfileEditor
        embedded
        firstMessage={message}
        getToken={getToken}
        onClose={() => {}}
        onSaved={(outcome) => {
          setMessage(outcome);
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
