import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { consentsComplete, PV_CONSENT_ITEMS } from './consents';
import { contractText, PV_CONTRACT_SECTIONS } from './contract';
import { PV_CONTRACT_DATE, PV_CONTRACT_VERSION } from './contractVersion';
import type { StoreApplication } from './useStoreApplication';

/** The second step: the contract to read, and what the applicant declares. */
export function ContractStep({ application }: { application: StoreApplication }) {
  const { t } = useAppPreferences();
  const { consents, busy, toggleConsent, confirm, goBack } = application;
  const [open, setOpen] = useState<string>();
  const isComplete = consentsComplete(consents);
  const version = [t('Passo 2 di 3 · Versione'), PV_CONTRACT_VERSION, t('del'), PV_CONTRACT_DATE];
  return (
    <>
      <Written style={prose}>{version.join(' ')}</Written>
      <View style={styles.sections}>
        {PV_CONTRACT_SECTIONS.map(({ id, title, content }) => (
          <Card key={id}>
            <Pressable
              accessibilityLabel={title}
              accessibilityRole="button"
              accessibilityState={{ expanded: id === open }}
              hitSlop={space.l}
              onPress={() => setOpen(id === open ? undefined : id)}
              style={styles.heading}
            >
              <Written style={styles.title}>{[id === open ? '▾' : '▸', title].join(' ')}</Written>
            </Pressable>
            {id === open ? (
              <Written selectable style={prose}>
                {contractText(content)}
              </Written>
            ) : null}
          </Card>
        ))}
      </View>
      <Card>
        {PV_CONSENT_ITEMS.map(({ id, text, required }) => (
          <Pressable
            accessibilityLabel={text}
            accessibilityRole="checkbox"
            accessibilityState={{ checked: consents[id] === true }}
            key={id}
            onPress={() => toggleConsent(id)}
            style={styles.consent}
          >
            <Text style={styles.tick}>{consents[id] ? '☑' : '☐'}</Text>
            <Written style={styles.text}>{required ? `${text} *` : text}</Written>
          </Pressable>
        ))}
        {isComplete ? null : (
          <Text message="Devi accettare tutte le clausole obbligatorie" style={smallPrint} />
        )}
      </Card>
      <Button disabled={busy || !isComplete} message="Avanti" onPress={confirm} />
      <Button disabled={busy} kind="quiet" message="Indietro" onPress={goBack} />
    </>
  );
}

const styles = StyleSheet.create({
  sections: { gap: space.s },
  heading: { justifyContent: 'center', minHeight: 32 },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  consent: { flexDirection: 'row', gap: space.s, minHeight: 44 },
  tick: { color: colours.text, fontSize: 24, lineHeight: 26 },
  text: { color: colours.text, flex: 1, fontSize: font.small, lineHeight: 20 },
});
