import { StyleSheet, Text, View } from '#/ui/kit';
import { smallPrint, space } from '#/ui/theme';
import { useLowScreen } from '#/ui/useLowScreen';
import { qualificationColours, qualifications } from './qualifications';

/** What the colours and the gestures mean. */
export function Legend({ isFull }: { isFull: boolean }) {
  // There is no room then for more than the network itself.
  const isShort = useLowScreen() && isFull;
  return (
    <View style={styles.legend}>
      <View style={styles.colours}>
        {qualifications.map((name) => (
          <Text key={name} message={name} style={[styles.name, { color: qualificationColours[name] }]} />
        ))}
      </View>
      {isShort ? null : (
        <>
          <Text message="Grigio: nessuna qualifica o dato non disponibile" style={styles.text} />
          <Text
            message="L0: tu. Nomi fino a L5; conteggi completi dei rami dal server. Nel Grafo, tocca per espandere e tieni premuto per il dettaglio."
            style={styles.text}
          />
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  legend: { gap: space.xs },
  colours: { columnGap: space.m, flexDirection: 'row', flexWrap: 'wrap' },
  name: { fontSize: 12, fontWeight: '700', lineHeight: 18 },
  text: { ...smallPrint, fontSize: 12, lineHeight: 17 },
});
