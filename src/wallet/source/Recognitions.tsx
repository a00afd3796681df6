import { snapshotTime } from '#/core/formats/snapshotTime';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import type { SnapshotRecognition } from '../sourceSnapshot';

export function Recognitions({ recognitions }: { recognitions: readonly SnapshotRecognition[] }) {
  return (
    <>
      {recognitions.length === 0 ? (
        <Text message="Nessun riconoscimento nello storico acquisito." style={prose} />
      ) : null}
      <LongList items={recognitions} rowHeight={76}>
        {(recognition) => <Recognition key={recognition.id} recognition={recognition} />}
      </LongList>
      <Text
        message="Riconoscimenti e notifiche storiche. Nessun nuovo premio o accredito viene assegnato; gli accrediti si verificano nei movimenti del Wallet."
        style={smallPrint}
      />
    </>
  );
}

function Recognition({ recognition }: { recognition: SnapshotRecognition }) {
  const { title, kind, isRead, message, at } = recognition;
  return (
    <View style={styles.recognition}>
      <View style={styles.head}>
        <Text style={styles.title}>{title}</Text>
        {kind === 'level_up' && !isRead ? (
          <Text message="Non letta nella fonte" style={styles.unread} />
        ) : null}
      </View>
      {message ? <Text style={prose}>{message}</Text> : null}
      <Text style={smallPrint}>{snapshotTime(at)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  recognition: {
    borderBottomColor: colours.line,
    borderBottomWidth: StyleSheet.hairlineWidth,
    gap: 2,
    paddingVertical: space.m,
  },
  head: { alignItems: 'baseline', columnGap: space.s, flexDirection: 'row', flexWrap: 'wrap' },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  unread: { color: colours.gold, fontSize: 12, fontWeight: '700' },
});
