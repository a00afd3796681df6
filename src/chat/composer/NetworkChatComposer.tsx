import { type ReactNode, useEffect, useRef } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { unspoken } from '#/ui/unspoken';
import { type MediaCapture, NetworkChatMediaCapture } from '../thread/NetworkChatMediaCapture';
import { messagePreview } from '../threadRules';
import { ComposerBar } from './ComposerBar';
import { chatMainAction, isBlank } from './composerRules';
import { MentionChips } from './MentionChips';
import { chatContextNotice, notInGroup } from './notices';
import { ReplyBar } from './ReplyBar';
import { useChatContext } from './useChatContext';
import { type ComposerOptions, type ComposerProps, useComposer } from './useComposer';

/** The foot of an open conversation, where its messages are written and sent. */
export function NetworkChatComposer(props: ComposerProps) {
  const { origin, memberId, conversationId } = props;
  return <Composer key={`${origin} ${memberId} ${conversationId}`} {...props} />;
}

const photo = messagePreview({ mediaType: 'image', content: '' });

/** Whether the last conversation took photos: the next one is drawn so until the circuit has told. */
let tookMedia = false;

function Composer(props: ComposerProps) {
  const { t } = useAppPreferences();
  const { context, hasFailed, status, refresh } = useChatContext(props);
  const takesMedia = context?.enabled ? Boolean(context.canMedia) : undefined;
  useEffect(() => {
    if (takesMedia !== undefined) tookMedia = takesMedia;
  }, [takesMedia]);

  if (context?.enabled) {
    return <Writing {...props} context={context} refreshContext={refresh} />;
  }
  if (context) return <Foot notice="Invio non ancora disponibile." />;
  if (hasFailed) {
    return <Foot notice={props.isGroup && status === 403 ? notInGroup : chatContextNotice(status, t)} />;
  }
  return (
    <Foot>
      <ComposerBar action={chatMainAction(false, false, '', tookMedia, false)}>
        {tookMedia ? <NetworkChatMediaCapture disabled {...silent} /> : null}
      </ComposerBar>
    </Foot>
  );
}

const silent = { onMedia: async () => {}, onNotice: () => {}, onRecordingChange: () => {} };

function Writing(props: ComposerOptions) {
  const { t } = useAppPreferences();
  const { context, replyTo, onReplyClear, mentionable, leading, tray } = props;
  const composer = useComposer(props);
  const { text, recording, pending, blocked, busy, ready, isIdle, notice, passes } = composer;
  const capture = useRef<MediaCapture>(null);

  if (composer.hasFailed) {
    return (
      <Foot notice={notice}>
        {composer.discardUnreadable ? <Discard onPress={composer.discardUnreadable} /> : null}
      </Foot>
    );
  }

  const takesMedia = Boolean(context.canMedia);
  const action = chatMainAction(recording, pending !== null, text, takesMedia, blocked);
  const isPossible = {
    finish: true,
    mic: pending === null,
    send: pending !== null || (!isBlank(text) && !blocked),
  };
  const press = {
    finish: () => void capture.current?.finishRecording(),
    mic: () => void capture.current?.startRecording(),
    send: () => void composer.send(),
  };
  const isAtRest = !recording && !blocked && pending === null && isBlank(text);

  return (
    <Foot hidden={composer.isConfirming} notice={notice} passes={passes}>
      {blocked ? (
        <Text message="Contatto bloccato. La cronologia resta disponibile." style={styles.note} />
      ) : null}
      {replyTo && context.foundations && pending === null ? (
        <ReplyBar message={replyTo} onClear={onReplyClear} />
      ) : null}
      {context.group && mentionable && pending === null && !blocked ? (
        <MentionChips onText={composer.write} people={mentionable} text={text} />
      ) : null}
      {isAtRest ? tray : null}
      <ComposerBar
        action={action}
        busy={busy}
        disabled={!ready || busy || !isPossible[action]}
        editable={composer.isEditable}
        onChangeText={composer.type}
        onPress={press[action]}
        retries={pending !== null}
        text={text}
      >
        {isAtRest ? leading : null}
        {takesMedia ? (
          <NetworkChatMediaCapture
            blocked={blocked && ready && !busy && pending === null}
            disabled={!isIdle && !recording}
            onDropped={() => tellElsewhere(props.getToken, t, 'Invio non eseguito', photo)}
            onMedia={composer.sendMedia}
            onNotice={composer.say}
            onRecordingChange={composer.setRecording}
            place={`chat ${props.memberId} ${props.conversationId}`}
            ref={capture}
          />
        ) : null}
      </ComposerBar>
      {pending !== null && !busy ? (
        <View style={styles.pending}>
          <Text message="Richiesta salvata sul telefono — tocca invio per riprovare" style={smallPrint} />
          <Discard onPress={composer.discard} />
        </View>
      ) : null}
    </Foot>
  );
}

function Discard({ onPress }: { onPress(): Promise<void> }) {
  return <TextLink message="Scarta richiesta" onPress={() => void onPress()} />;
}

type FootProps = {
  notice?: string;
  /** The notice confirms something. */
  passes?: boolean;
  /** Keeps the place of what it holds, and the keyboard, but shows the notice alone. */
  hidden?: boolean;
  children?: ReactNode;
};

function Foot({ notice = '', passes = false, hidden = false, children }: FootProps) {
  return (
    <View style={styles.foot}>
      <View
        {...(hidden && unspoken)}
        pointerEvents={hidden ? 'none' : 'auto'}
        style={[styles.controls, hidden && styles.hidden]}
      >
        {children}
      </View>
      <View style={styles.line}>
        {notice ? (
          <Text
            accessibilityLiveRegion="polite"
            accessibilityRole={passes ? undefined : 'alert'}
            message={notice}
            style={[styles.notice, passes ? styles.confirmation : styles.alert]}
          />
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  foot: { backgroundColor: colours.ground, paddingTop: space.s },
  controls: { gap: space.s },
  hidden: { opacity: 0 },
  note: { ...smallPrint, paddingHorizontal: space.l, textAlign: 'center' },
  pending: {
    backgroundColor: colours.card,
    borderColor: colours.warning,
    borderRadius: radius.medium,
    borderWidth: 1,
    marginHorizontal: space.s,
    paddingHorizontal: space.m,
    paddingTop: space.s,
  },
  // As high as one line, so that a confirmation that comes and goes moves nothing above it.
  line: { justifyContent: 'center', minHeight: 22, paddingHorizontal: space.l },
  notice: { fontSize: font.small, lineHeight: 18, textAlign: 'center' },
  confirmation: { color: colours.good },
  alert: { color: colours.accentText, paddingVertical: space.xs },
});
