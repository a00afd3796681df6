import { type ReactNode, useEffect, useState } from 'react';
import type { KeptCommand } from '#/core/kept/useKeptCommand';
import { Button, type ButtonLook } from './Button';
import { DamagedNote } from './DamagedNote';
import { StyleSheet, Text, type TextStyle, View, type ViewStyle } from './kit';
import { Notice } from './Notice';
import { colours, font, radius, space } from './theme';

export type RecoveryLook = {
  card: ViewStyle;
  title: TextStyle;
  text: TextStyle;
  /** An outcome that the person has to know of, and one that the server has confirmed. */
  warning: TextStyle;
  success: TextStyle;
  /** The app's own buttons, unless told otherwise. */
  button?: ButtonLook<string>;
  kind?: string;
};

const usualTexts = {
  restore: 'Riprova recupero',
  title: 'Operazione conservata',
  note: 'L’esito potrebbe essere già registrato. Riprendi la stessa richiesta; chiudere non annulla il server.',
  resume: 'Riprendi richiesta conservata',
  close: 'Chiudi invio rifiutato',
};

type Question = { text: string; yes: string; no: string };

type Props = {
  command: Omit<KeptCommand<never, unknown>, 'send'> & { send(): Promise<unknown> };
  /** What the kept command does, in Italian. */
  name?: string;
  /** More about it. */
  children?: ReactNode;
  look?: RecoveryLook;
  texts?: Partial<typeof usualTexts>;
  /** Asked before a command is closed. */
  question?: Question;
  /** A refused command may be sent again: the refusal may have passed. */
  resumesRefused?: boolean;
  /** The screen asks for the next command: what became of the last one would seem to be said of this one. */
  isAsking?: boolean;
};

/**
 * What became of a screen's last command, and the one that the phone still keeps: to be sent again, or, when the
 * area's rules allow it, to be let go.
 */
export function RecoveryCard(props: Props) {
  const {
    command,
    name,
    children,
    look = appLook,
    texts,
    question,
    resumesRefused = false,
    isAsking = false,
  } = props;
  const { message, confirmed, pending, fresh, ready, busy, rejected, closable, hush } = command;
  const [asking, setAsking] = useState(false);
  const text = { ...usualTexts, ...texts };
  // Then nothing is left open: the message above says why.
  const isRefused = rejected && !resumesRefused;
  const button = { busy: false, disabled: busy, look: look.button, kind: look.kind };

  useEffect(() => {
    if (isAsking) hush();
  }, [isAsking, hush]);

  const resume = () => {
    setAsking(false);
    void command.send();
  };
  const close = () => {
    setAsking(false);
    void command.dismiss();
  };

  return (
    <>
      <Notice message={message} style={confirmed ? look.success : look.warning} />
      {ready || command.damaged ? null : (
        <Button {...button} message={text.restore} onPress={() => void command.restore()} />
      )}
      <DamagedNote button={button} command={command} text={look.text} />
      {pending === null || fresh ? null : (
        <View style={look.card}>
          <Text accessibilityRole="header" message={text.title} style={look.title} />
          {name ? <Text message={name} style={look.text} /> : null}
          {children}
          {isRefused ? null : <Text message={text.note} style={look.text} />}
          <Button {...button} disabled={busy || isRefused} message={text.resume} onPress={resume} />
          {closable ? (
            <Button {...button} message={text.close} onPress={question ? () => setAsking(true) : close} />
          ) : null}
          {closable && asking && question ? (
            <>
              <Text message={question.text} style={look.text} />
              <Button {...button} message={question.yes} onPress={close} />
              <Button {...button} message={question.no} onPress={() => setAsking(false)} />
            </>
          ) : null}
        </View>
      )}
    </>
  );
}

const appLook: RecoveryLook = {
  ...StyleSheet.create({
    card: {
      backgroundColor: colours.card,
      borderColor: colours.warning,
      borderRadius: radius.large,
      borderWidth: 1,
      gap: space.m,
      padding: space.l,
    },
    title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
    text: { color: colours.muted, fontSize: font.body, lineHeight: 22 },
    warning: { color: colours.warning, fontSize: font.body, lineHeight: 22 },
    success: { color: colours.good, fontSize: font.body, lineHeight: 22 },
  }),
  kind: 'quiet',
};
