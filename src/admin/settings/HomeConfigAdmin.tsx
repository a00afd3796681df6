import { useState } from 'react';
import { useDraftOf } from '#/core/screen/useDraftOf';
import type { HomeSettings } from '#/home/homeContent';
import { Button } from '#/ui/Button';
import { Card, Heading } from '#/ui/Card';
import { InSight, Outcome } from '#/ui/InSight';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { Badge } from '../Badge';
import { useAdminCommand } from '../useAdminCommand';
import { type Account, useToolReading } from '../useToolReading';
import {
  type HomeSection,
  homeChanges,
  homeConfigIn,
  homeConfigMessage,
  homeSaveMessage,
  homeSaveReason,
  homeSectionCatalog,
  visibleCount,
} from './homeSections';

const path = '/api/mobile/v1/admin-pv-features';

/** Which sections everybody's home shows: switched here, then published together. */
export function HomeConfigAdmin(account: Account) {
  const [notice, setNotice] = useState('');
  const [refusal, setRefusal] = useState('');
  const command = useAdminCommand({
    ...account,
    tool: 'home',
    path,
    message: homeSaveMessage,
    keyed: true,
  });
  const reading = useToolReading(account, path, 'home', (reply) => {
    // What is published from now on is something else than before, even if it says the same.
    command.dropKey();
    return homeConfigIn(reply);
  });
  const { value, failure, loading } = reading;
  const { draft: edited, source, change, drop } = useDraftOf(value?.settings, (settings) => settings);
  const changes = source && edited ? homeChanges(source, edited) : {};
  const isEdited = Object.keys(changes).length > 0;

  // The switches look as if they worked at once, and what publishes them stands far below.
  useUnsaved(changes, backLevel.page, !command.busy);

  async function read() {
    setRefusal('');
    const { failure } = await reading.read();
    // What was switched stays where nothing could be read.
    if (failure === undefined) drop();
  }

  function flip(id: HomeSection['id'], on: boolean) {
    setNotice('');
    change((now) => now && { ...now, [id]: on });
  }

  function save(settings: Partial<HomeSettings>) {
    setNotice('');
    setRefusal('');
    void command.send({ action: 'homeSave', reason: homeSaveReason, settings }, async (refused, reply) => {
      if (refused) return setRefusal(refused);
      const { changed = 0 } = (reply ?? {}) as { changed?: number };
      setNotice(changed > 0 ? 'Configurazione Home pubblicata.' : 'Nessuna modifica da pubblicare.');
      // It is so even if it can't be read again.
      reading.change((config) => ({ ...config, settings: { ...config.settings, ...settings } }));
      await read();
    });
  }

  return (
    <View style={styles.tool}>
      <Heading message="Configurazione Home" />
      <Text message="Scegli quali sezioni mostrare nella Home dell’app." style={prose} />
      {loading && !value ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? <Refused message={homeConfigMessage(failure)} onRead={read} /> : null}
      {refusal ? (
        <InSight>
          <Refused message={refusal} onRead={read} />
        </InSight>
      ) : null}
      <Outcome kind="good" message={notice} />
      {value && edited ? (
        <Sections
          complete={value.complete}
          edited={edited}
          isEdited={isEdited}
          loading={loading}
          onFlip={flip}
          onRead={read}
          onSave={() => save(changes)}
          saving={command.busy}
        />
      ) : null}
    </View>
  );
}

function Refused({ message, onRead }: { message: string; onRead(): void }) {
  return (
    <Card>
      <Notice message={message} />
      <TextLink message="Ricarica (stato)" onPress={onRead} />
    </Card>
  );
}

type SectionsProps = {
  edited: HomeSettings;
  isEdited: boolean;
  complete: boolean;
  loading: boolean;
  saving: boolean;
  onFlip(id: HomeSection['id'], on: boolean): void;
  onRead(): void;
  onSave(): void;
};

function Sections({ edited, isEdited, complete, loading, saving, onFlip, onRead, onSave }: SectionsProps) {
  const saveMessage = isEdited ? 'Salva modifiche' : 'Nessuna modifica';
  return (
    <>
      <Card>
        <Text
          accessibilityRole="header"
          message="{visible} / {total} sezioni visibili"
          style={styles.label}
          values={{ visible: visibleCount(edited), total: homeSectionCatalog.length }}
        />
        {complete ? null : (
          <Text
            message="Le 14 impostazioni non sono tutte presenti nel database: la Home le ignora finché non sono complete."
            style={styles.warning}
          />
        )}
      </Card>
      {homeSectionCatalog.map((section) => (
        <SectionSwitch
          disabled={saving}
          key={section.id}
          on={edited[section.id]}
          onFlip={onFlip}
          section={section}
        />
      ))}
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button disabled={saving || loading} kind="quiet" message="Ricarica (stato)" onPress={onRead} />
        </View>
        <View style={styles.button}>
          <Button
            disabled={saving || !isEdited || !complete}
            message={saving ? 'Salvataggio…' : saveMessage}
            onPress={onSave}
          />
        </View>
      </View>
    </>
  );
}

type SwitchProps = Pick<SectionsProps, 'onFlip'> & { section: HomeSection; on: boolean; disabled: boolean };

function SectionSwitch({ section: { id, label, detail }, on, disabled, onFlip }: SwitchProps) {
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="switch"
      accessibilityState={{ checked: on, disabled }}
      disabled={disabled}
      onPress={() => onFlip(id, !on)}
      style={[styles.section, on && styles.on]}
    >
      <View style={styles.words}>
        <Text message={label} style={styles.label} />
        <Text message={detail} style={smallPrint} />
      </View>
      <Badge kind={on ? 'good' : 'plain'} message={on ? 'On' : 'Off'} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tool: { gap: space.m },
  warning: { color: colours.gold, fontSize: font.small },
  section: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderColor: colours.card,
    borderRadius: radius.medium,
    borderWidth: 1,
    flexDirection: 'row',
    gap: space.m,
    padding: space.m,
  },
  on: { borderColor: colours.good },
  words: { flex: 1, gap: 2 },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: { flexGrow: 1 },
});
