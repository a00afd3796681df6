import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { prose, space } from '#/ui/theme';
import { type SupportKind, supportKinds } from './support';
import { kindLabels } from './supportWords';
import type { Support } from './useSupport';

/** A request begins with what it is about; its first message is written in the conversation that opens. */
export function RequestForm({ support }: { support: Support }) {
  const { draft, change, isFree, list } = support;
  const { kind, merchantId } = draft;
  const subject = draft.subject.trim();
  const isAboutStore = kind === 'pv_specific';

  const choose = (next: SupportKind) =>
    change({ kind: next, merchantId: next === 'pv_specific' ? merchantId : undefined });

  function create() {
    if (kind !== 'pv_specific') support.act({ action: 'create', type: kind, subject });
    else if (merchantId) support.act({ action: 'create', type: kind, subject, merchantId });
  }

  return (
    <>
      <Heading message="Nuova richiesta" />
      <View style={styles.chips}>
        {supportKinds.map((one) => (
          <Chip key={one} message={kindLabels[one]} onPress={() => choose(one)} selected={one === kind} />
        ))}
      </View>
      {isAboutStore && list ? (
        <View style={styles.chips}>
          {list.merchants.map(({ id, name }) => (
            <Chip
              key={id}
              name={name}
              onPress={() => change({ merchantId: id })}
              selected={id === merchantId}
            />
          ))}
          {list.merchants.length === 0 ? (
            <Text message="Nessun punto vendita disponibile." style={prose} />
          ) : null}
        </View>
      ) : null}
      <Field
        accessibilityMessage="Oggetto"
        editable={isFree}
        maxLength={200}
        onChangeText={(typed) => change({ subject: typed })}
        placeholderMessage="Descrivi brevemente il problema…"
        value={draft.subject}
      />
      <Button
        disabled={!isFree || subject === '' || (isAboutStore && !merchantId)}
        message="Crea richiesta"
        onPress={create}
      />
    </>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
