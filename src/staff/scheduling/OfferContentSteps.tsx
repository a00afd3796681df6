import { Button } from '#/ui/Button';
import { Field, onOneLine } from '#/ui/Field';
import { Pressable, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, smallPrint } from '#/ui/theme';
import { Check, Chips, Labelled } from './FormParts';
import type { StepProps } from './OfferWizardNb';
import { offerPlaces, offerRateMinor, offerRoles, offerTemplates, offerUrgencies } from './offers';
import { shiftStyles } from './ShiftParts';

const longestDescription = 1000;

/** What is offered: from a text that is ready, which can be changed. */
export function TemplateStep({ change, onContinue }: StepProps) {
  return (
    <>
      <Text
        message="Scegli un modello già pronto: testo, ruolo e tariffa si compilano da soli e li puoi modificare."
        style={shiftStyles.text}
      />
      {offerTemplates.map((template) => {
        const { id, title, role, rateMinor, description } = template;
        return (
          <Pressable
            accessibilityMessage={title}
            accessibilityRole="button"
            key={id}
            onPress={() => {
              change({ template, role, rate: String(rateMinor / 100), description, isChecked: false });
              onContinue();
            }}
            style={[shiftStyles.framed, shiftStyles.between]}
          >
            <View style={shiftStyles.grow}>
              <Text message={title} style={shiftStyles.name} />
              <Text message={description} numberOfLines={2} style={smallPrint} />
            </View>
            <ShellIcon color={colours.muted} name="Chevron" size={18} />
          </Pressable>
        );
      })}
    </>
  );
}

export function InformationStep({ offer, change, onContinue }: StepProps) {
  const { role, rate, places, description, urgency, isChecked } = offer;
  const hasRate = offerRateMinor(rate) !== undefined;
  const isCounted = offerPlaces(places) >= 1 && offerPlaces(places) <= 50;
  return (
    <>
      <Labelled message="Ruolo">
        <Chips items={offerRoles} onChange={(chosen) => change({ role: chosen })} value={role} />
      </Labelled>
      <View style={shiftStyles.row}>
        <View style={shiftStyles.grow}>
          <Labelled message="Paga Oraria (€)">
            <Field
              accessibilityMessage="Paga Oraria (€)"
              keyboardType="decimal-pad"
              maxLength={6}
              onChangeText={(typed) => change({ rate: typed })}
              value={rate}
              wrong={!hasRate}
            />
          </Labelled>
        </View>
        <View style={shiftStyles.grow}>
          <Labelled message="Numero Posizioni">
            <Field
              accessibilityMessage="Numero Posizioni"
              keyboardType="number-pad"
              maxLength={2}
              onChangeText={(typed) => change({ places: typed })}
              value={places}
              wrong={!isCounted}
            />
          </Labelled>
        </View>
      </View>
      <Labelled message="Descrizione">
        <Field
          accessibilityMessage="Descrizione"
          maxLength={longestDescription}
          multiline
          // The service takes one paragraph.
          onChangeText={(typed) => change({ description: onOneLine(typed) })}
          submitBehavior="blurAndSubmit"
          value={description}
        />
        <Text
          message="{count} caratteri rimasti"
          style={smallPrint}
          values={{ count: longestDescription - description.length }}
        />
      </Labelled>
      <Labelled message="Urgenza">
        <Chips items={offerUrgencies} onChange={(chosen) => change({ urgency: chosen })} value={urgency} />
      </Labelled>
      <Check
        label="Confermo che le informazioni di questa offerta sono ancora valide."
        on={isChecked}
        onPress={() => change({ isChecked: !isChecked })}
        required
      />
      <Button
        disabled={!hasRate || !isCounted || description.trim() === '' || !isChecked}
        message="Continua"
        onPress={onContinue}
      />
    </>
  );
}
