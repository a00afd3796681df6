import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useState } from 'react';
import type { Recording } from '#/platform/recorder';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';
import { longestVoiceMs } from './capture';
import { recordingClock } from './recordingClock';
import { type CaptureProps, useCapture } from './useCapture';

export type MediaCapture = {
  startRecording(): Promise<void>;
  /** Stops it and hands the voice note on. */
  finishRecording(): Promise<void>;
  cancelRecording(): Promise<void>;
};

/** The composer's buttons for photos; while a voice note is recorded, its length and the way to drop it. */
export function NetworkChatMediaCapture({ ref, ...props }: CaptureProps & { ref?: Ref<MediaCapture> }) {
  const { busy, recording, takePhoto, startRecording, stopRecording } = useCapture(props);
  const finishRecording = () => stopRecording(true);
  const cancelRecording = () => stopRecording(false);
  useImperativeHandle(ref, () => ({ startRecording, finishRecording, cancelRecording }));

  if (recording) {
    return (
      <View style={styles.row}>
        <CaptureButton
          disabled={busy}
          icon="Trash"
          message="Annulla nota vocale"
          onPress={() => void cancelRecording()}
        />
        <RecordingTime onFull={() => void finishRecording()} recording={recording} />
      </View>
    );
  }
  const off = props.disabled || busy;
  return (
    <View style={styles.row}>
      <CaptureButton
        disabled={off}
        icon="Image"
        message="Foto dalla galleria"
        onPress={() => void takePhoto('gallery')}
      />
      <CaptureButton
        disabled={off}
        icon="Camera"
        message="Scatta una foto"
        onPress={() => void takePhoto('camera')}
      />
    </View>
  );
}

type ButtonProps = { icon: string; message: string; disabled: boolean; onPress(): void };

function CaptureButton({ icon, message, disabled, onPress }: ButtonProps) {
  return (
    <IconButton
      colour={icon === 'Trash' ? colours.danger : colours.muted}
      disabled={disabled}
      icon={icon}
      message={message}
      onPress={onPress}
      size={22}
      style={styles.button}
    />
  );
}

const lookEveryMs = 200;

function RecordingTime({ recording, onFull }: { recording: Recording; onFull(): void }) {
  const [clock, setClock] = useState(recordingClock(0));
  const look = useEffectEvent(() => {
    const length = recording.length();
    setClock(recordingClock(length));
    if (length >= longestVoiceMs) onFull();
  });
  useEffect(() => {
    const looking = setInterval(() => look(), lookEveryMs);
    return () => clearInterval(looking);
  }, []);
  return (
    <View accessibilityLiveRegion="polite" style={styles.time}>
      <View style={styles.dot} />
      <Text style={styles.clock}>{clock}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row' },
  button: { width: 40 },
  time: { alignItems: 'center', flexDirection: 'row', gap: space.s, paddingHorizontal: space.s },
  dot: { backgroundColor: colours.danger, borderRadius: radius.round, height: 10, width: 10 },
  clock: { color: colours.text, fontSize: font.body, fontVariant: ['tabular-nums'], fontWeight: '700' },
});
