import { useJustAppeared } from '#/core/screen/useJustChanged';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { prose, space } from '#/ui/theme';
import { LOCATION_DISCLOSURE } from './goingOnline';

type Props = { busy: boolean; onAccept(): void; onLater(): void };

/** What a driver must have read and accepted before their position goes anywhere. */
export function DisclosureCard({ busy, onAccept, onLater }: Props) {
  const isNew = useJustAppeared();
  return (
    <View accessibilityLiveRegion="polite" accessibilityRole="alert">
      <Card title="Posizione del driver">
        <Text message={LOCATION_DISCLOSURE} style={prose} />
        <View style={styles.buttons}>
          <Button disabled={busy || isNew} message="Accetto" onPress={onAccept} />
          <Button kind="quiet" message="Non ora" onPress={onLater} />
        </View>
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({ buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s } });
