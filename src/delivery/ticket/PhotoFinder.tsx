import { type RefObject, useEffect, useEffectEvent } from 'react';
import { useForeground } from '#/core/screen/useForeground';
import { PhotoCamera, type Shutter } from '#/platform/camera';
import { Button } from '#/ui/Button';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from '#/ui/kit';
import { font, space } from '#/ui/theme';
import { useCameraPermission } from '#/ui/useCameraPermission';

type Props = {
  shutter: RefObject<Shutter | null>;
  /** Why the camera is wanted, where nothing else says so. */
  reason?: string;
  disabled?: boolean;
  onReady(isReady: boolean): void;
  say(message: string): void;
  /** Of the place where the camera's picture shows. */
  style: StyleProp<ViewStyle>;
};

/** What the back camera sees while the app is in front, or the way to let it see. */
export function PhotoFinder({ shutter, reason, disabled, onReady, say, style }: Props) {
  const inForeground = useForeground();
  const { permission, permit } = useCameraPermission(inForeground);
  const rest = useEffectEvent(() => onReady(false));
  useEffect(() => {
    if (!inForeground) rest();
  }, [inForeground]);

  if (!permission) return null;
  if (!permission.granted) {
    return (
      <View style={styles.ask}>
        {reason ? <Text message={reason} style={styles.reason} /> : null}
        <Button
          disabled={disabled}
          message="Consenti fotocamera"
          onPress={() => void permit().catch(() => say('Verifica i permessi della fotocamera.'))}
        />
      </View>
    );
  }
  if (!inForeground) return null;
  return (
    <PhotoCamera
      onFailure={() => {
        onReady(false);
        say('Fotocamera non disponibile.');
      }}
      onReady={() => onReady(true)}
      shutter={shutter}
      style={style}
    />
  );
}

const styles = StyleSheet.create({
  ask: { gap: space.l, justifyContent: 'center', padding: space.l },
  reason: { color: '#ffffff', fontSize: font.body, lineHeight: 22, textAlign: 'center' },
});
