import { Component, type ReactNode } from 'react';
import { Button } from './Button';
import { Card } from './Card';
import { StyleSheet, Text } from './kit';
import { colours, font, prose } from './theme';

type Props = {
  /** The section's name. */
  label: string;
  onClose(): void;
  children: ReactNode;
};

type State = { failed: boolean; detail: string };

const sound: State = { failed: false, detail: '' };

/** Keeps a section that can't be drawn from taking the whole app down. */
export class SectionBoundary extends Component<Props, State> {
  override state = sound;

  static getDerivedStateFromError(error: unknown): State {
    const detail = error instanceof Error ? error.message : String(error);
    return { failed: true, detail: detail.slice(0, 160) };
  }

  close = () => {
    this.setState(sound);
    this.props.onClose();
  };

  override render() {
    const { failed, detail } = this.state;
    if (!failed) return this.props.children;
    return (
      <Card title={this.props.label}>
        <Text
          message="Questa sezione ha avuto un problema, ma l’app resta aperta. Torna indietro e riprova; se si ripete, segnala questo codice:"
          style={styles.text}
        />
        <Text selectable style={styles.detail}>
          {detail || 'errore sconosciuto'}
        </Text>
        <Button kind="quiet" message="‹ Indietro" onPress={this.close} />
      </Card>
    );
  }
}

const styles = StyleSheet.create({
  text: prose,
  detail: { color: colours.text, fontFamily: 'monospace', fontSize: font.small },
});
