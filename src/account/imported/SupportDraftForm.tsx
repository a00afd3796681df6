/*
 * Lets a member write a support request and keep it on the phone. The text lives in
 * usePersonalDraft, which returns what was typed, else the stored draft, else emptyDraft. Edits go
 * through change, and DraftActions saves or deletes. The storage key is made of origin and
 * account, so members who share a phone don't see each other's drafts.
 */
import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { colours, font, prose, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import {
  draftCategories,
  emptyDraft,
  type SupportDraft,
  serviceDraftKey,
  supportDraft,
} from './supportDraft';
import { type PersonalDraft, usePersonalDraft } from './usePersonalDraft';

/**
 * A category added to draftCategories needs a name here too, or the lookup for its chip doesn't
 * compile.
 */
const categoryNames = { general: 'Generale', pv_specific: 'Punto vendita', order: 'Ordine' };

type Props = { origin: string; accountId: string };

/** A request for support, prepared on the phone. */
export function SupportDraftForm({ origin, accountId }: Props) {
  const key = serviceDraftKey(origin, accountId, 'support');
  const draft = usePersonalDraft(key, emptyDraft, supportDraft);
  const { value, busy, isUnsaved } = draft;
  // While the draft is being read, saved or deleted it isn't reported as unsaved.
  useUnsaved(value, backLevel.page, isUnsaved && !busy, true);
  // Merges into the whole current draft, because setValue replaces it. Changing { category:
  // 'order' } on a draft with storeName 'Da Marco' hides the name's field but keeps the name,
  // which returns with 'pv_specific'.
  const change = (changes: Partial<SupportDraft>) => draft.setValue({ ...value, ...changes });
  return (
    <>
      <Heading message="Prepara richiesta" />
      <Text
        message="Bozza personale sul dispositivo. Non crea un ticket e non invia messaggi."
        style={prose}
      />
      <View style={styles.categories}>
        {draftCategories.map((category) => (
          <Chip
            disabled={busy}
            key={category}
            message={categoryNames[category]}
            onPress={() => change({ category })}
            selected={category === value.category}
          />
        ))}
      </View>
      <Line
        disabled={busy}
        label="Oggetto"
        most={160}
        onChange={(subject) => change({ subject })}
        value={value.subject}
      />
      {value.category === 'pv_specific' ? (
        <Line
          disabled={busy}
          label="Nome punto vendita"
          most={160}
          onChange={(storeName) => change({ storeName })}
          value={value.storeName}
        />
      ) : null}
      <Line
        disabled={busy}
        label="Messaggio"
        long
        most={3000}
        onChange={(message) => change({ message })}
        value={value.message}
      />
      <DraftActions draft={draft} />
    </>
  );
}

type LineProps = {
  label: string;
  value: string;
  /**
   * The longest text the field accepts. The form passes the same 160 and 3000 that supportDraft
   * checks, and the two must stay equal: a longer text could be typed and then be refused when the
   * draft is read back.
   */
  most: number;
  long?: boolean;
  disabled: boolean;
  onChange(text: string): void;
};

function Line({ label, value, most, long = false, disabled, onChange }: LineProps) {
  return (
    <View style={styles.line}>
      <Text message={label} style={styles.label} />
      <Field
        accessibilityMessage={label}
        editable={!disabled}
        maxLength={most}
        multiline={long}
        numberOfLines={long ? 6 : 1}
        onChangeText={onChange}
        textAlignVertical={long ? 'top' : 'center'}
        value={value}
      />
    </View>
  );
}

/**
 * Takes only the part of the draft that doesn't depend on its value, so it suits drafts of other
 * shapes. Save and remove also ignore a call while busy, so the disabled buttons aren't the only
 * guard.
 */
export function DraftActions({ draft: { busy, message, save, remove } }: { draft: PersonalDraft }) {
  return (
    <>
      <Button disabled={busy} message="Salva bozza sul dispositivo" onPress={save} />
      <Button disabled={busy} kind="quiet" message="Elimina bozza locale" onPress={remove} />
      <Notice kind="info" message={message} />
    </>
  );
}

const styles = StyleSheet.create({
  categories: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  line: { gap: space.xs },
  label: { color: colours.muted, fontSize: font.small, fontWeight: '700' },
});
