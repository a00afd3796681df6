import { useEffect, useState } from 'react';
import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { usePageTop } from '#/ui/pageTop';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import type { DriverManagement, PolicyDraft } from './useDriverManagement';

type Props = {
  draft: PolicyDraft;
  management: DriverManagement;
  onEarnings(userId: string): void;
};

/** One driver's pay, and whether they drive for the store at all. */
export function PolicyForm({ draft, management, onEarnings }: Props) {
  const { busy, setDraft, save } = management;
  const { driver, mode, rate } = draft;
  const { display_name: name, user_id: userId, enabled } = driver;
  const card = useOpeningAtTop();
  return (
    <View ref={card} style={styles.card}>
      <Text message="Conferma identità: {name}" style={styles.title} values={{ name }} />
      {userId ? (
        <Button
          disabled={busy}
          kind="quiet"
          message="Guadagni e storico di questo driver"
          onPress={() => onEarnings(userId)}
        />
      ) : null}
      <View accessibilityRole="radiogroup" style={styles.modes}>
        {modes.map(({ is, message, chosen }) => (
          <Chip
            disabled={busy}
            key={is}
            message={is === mode ? chosen : message}
            onPress={() => setDraft({ ...draft, mode: is })}
            role="radio"
            selected={is === mode}
          />
        ))}
      </View>
      <Text
        message={
          mode === 'per_km'
            ? 'Tariffa in euro per km (il percorso conta andata e ritorno)'
            : 'Tariffa in euro per consegna'
        }
        style={smallPrint}
      />
      <Field
        accessibilityMessage="Tariffa driver in euro"
        editable={!busy}
        keyboardType="decimal-pad"
        onChangeText={(typed) => setDraft({ ...draft, rate: typed })}
        value={rate}
      />
      <Button
        disabled={busy}
        message="Confermo identità e tariffa: abilita"
        onPress={() => void save(true)}
      />
      {enabled ? (
        <Button
          disabled={busy}
          kind="quietDanger"
          message="Disabilita per questo negozio"
          onPress={() => void save(false)}
        />
      ) : null}
      <Button disabled={busy} kind="quiet" message="Annulla modifica" onPress={() => setDraft(undefined)} />
    </View>
  );
}

const modes = [
  { is: 'per_km', message: 'A chilometro', chosen: 'A chilometro ✓' },
  { is: 'per_delivery', message: 'A consegna', chosen: 'A consegna ✓' },
] as const;

/** It opens below a list of any length: whoever asked for it finds it at once. */
function useOpeningAtTop() {
  const [isOpen, setOpen] = useState(false);
  useEffect(() => setOpen(true), []);
  return usePageTop(isOpen);
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: colours.card,
    borderColor: colours.accent,
    borderRadius: radius.large,
    borderWidth: 1,
    gap: space.m,
    padding: space.l,
  },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  modes: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
