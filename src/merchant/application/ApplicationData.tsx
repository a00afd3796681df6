import type { ReactNode } from 'react';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { Pressable, StyleSheet, Text, type TextInputProps, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, prose, space } from '#/ui/theme';
import { categoryEmoji, legalForms, type PvApplicationForm, pvCategories } from './applicationForm';
import type { StoreApplication } from './useStoreApplication';

type Name = keyof PvApplicationForm;

/** In the order in which they are asked and summed up. */
export const applicationLabels: Record<Name, string> = {
  store_name: 'Nome negozio *',
  business_name: 'Ragione sociale *',
  legal_form: 'Forma giuridica *',
  vat_number: 'Numero TVA * (BE0123456789)',
  company_number: 'Numero BCE * (10 cifre)',
  owner_name: 'Nome del titolare *',
  address: 'Indirizzo *',
  city: 'Città *',
  postal_code: 'CAP *',
  phone: 'Telefono *',
  email: 'Email aziendale *',
  category: 'Categoria *',
  accepts_delivery: 'Consegna a domicilio',
  iban: 'IBAN (facoltativo)',
};

/** What a choice is called: "Altro" alone is the name of a tab, which other languages call "more". */
export const choiceText = (choice: string) => (choice === 'Altro' ? 'Altro (scelta)' : choice);

const choices: Partial<Record<Name, [value: string, message: string][]>> = {
  legal_form: legalForms.map((form) => [form, choiceText(form)]),
  category: pvCategories.map((category) => [category, `${categoryEmoji[category]} ${category}`]),
};

const keyboards: Partial<Record<Name, TextInputProps>> = {
  company_number: { keyboardType: 'numeric' },
  phone: { keyboardType: 'phone-pad' },
  email: { autoCapitalize: 'none', keyboardType: 'email-address' },
  address: { maxLength: 200 },
};

/** The first step: who opens which store, and where. */
export function ApplicationData({ application }: { application: StoreApplication }) {
  const { form, errors, busy, hasApplications, change, check, goBack } = application;
  const hasErrors = Object.values(errors).some((error) => error !== undefined);
  return (
    <>
      <Text message="Passo 1 di 3 · Dati dell’attività" style={prose} />
      <Card>
        {(Object.keys(applicationLabels) as Name[]).map((name) =>
          name === 'accepts_delivery' ? (
            <DeliveryRow
              isOn={form.accepts_delivery}
              key={name}
              onPress={() => change(name, !form.accepts_delivery)}
            />
          ) : (
            <TextRow application={application} key={name} name={name} />
          ),
        )}
      </Card>
      {/* The fields in question may be far up the page. */}
      <Notice message={hasErrors ? 'Controlla i dati: alcuni campi non sono validi.' : ''} />
      <Button disabled={busy} message="Avanti" onPress={check} />
      <Button
        disabled={busy}
        kind="quiet"
        message={hasApplications ? 'Annulla' : 'Chiudi'}
        onPress={goBack}
      />
    </>
  );
}

type RowProps = { application: StoreApplication; name: Exclude<Name, 'accepts_delivery'> };

function TextRow({ application: { form, errors, change }, name }: RowProps) {
  const error = errors[name];
  const options = choices[name];
  return (
    <Labelled error={error} label={applicationLabels[name]}>
      {options ? (
        <View style={styles.chips}>
          {options.map(([value, message]) => (
            <Chip
              key={value}
              message={message}
              onPress={() => change(name, value)}
              selected={form[name] === value}
            />
          ))}
        </View>
      ) : (
        <Field
          accessibilityMessage={applicationLabels[name]}
          autoCapitalize="sentences"
          autoCorrect={false}
          maxLength={150}
          onChangeText={(text) => change(name, text)}
          value={form[name]}
          wrong={error !== undefined}
          {...keyboards[name]}
        />
      )}
    </Labelled>
  );
}

function Labelled({ label, error, children }: { label: string; error?: string; children: ReactNode }) {
  return (
    <View style={styles.row}>
      <Text message={label} style={styles.label} />
      {children}
      {error ? <Text accessibilityRole="alert" message={error} style={styles.error} /> : null}
    </View>
  );
}

function DeliveryRow({ isOn, onPress }: { isOn: boolean; onPress(): void }) {
  return (
    <Pressable
      accessibilityMessage={applicationLabels.accepts_delivery}
      accessibilityRole="switch"
      accessibilityState={{ checked: isOn }}
      onPress={onPress}
      style={styles.delivery}
    >
      <Text style={styles.tick}>{isOn ? '☑' : '☐'}</Text>
      <Text message={applicationLabels.accepts_delivery} style={styles.label} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { gap: space.xs, paddingBottom: space.xs },
  label: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  error: { color: colours.danger, fontSize: font.small },
  delivery: { alignItems: 'center', flexDirection: 'row', gap: space.s, minHeight: 48 },
  tick: { color: colours.text, fontSize: 24 },
});
