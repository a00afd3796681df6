import { useState } from 'react';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { DAY_SHORT, WEEK_DAYS } from '../../weekDays';
import { type Campaign, CampaignEditor } from './CampaignEditor';
import {
  type BonusStore,
  bonusFailure,
  holdsCampaign,
  isRunning,
  newCampaign,
  readBonuses,
  type StoreBonusCampaign,
  type StoreBonusList,
  saveBonus,
  toggled,
} from './storeBonuses';

/** What became of a press: it stands beside the campaign that it was about. */
type Note = { message: string; kind?: 'good'; about?: string };

/** The campaigns by which a store multiplies its customers' points. */
export function BonusPanel({ onClose, ...store }: BonusStore & { onClose(): void }) {
  const { origin, getToken, actor, merchant } = store;
  const { value, failure, loading, change } = useReading({
    about: [origin, getToken, actor, merchant],
    read: () => readBonuses(store),
    onReturn: 60_000,
  });
  const saving = useOneAction();
  const leave = useLeaving();
  const { t } = useAppPreferences();
  const [name, setName] = useState('');
  const [note, setNote] = useState<Note>();
  const busy = loading || saving.busy;

  function save(campaign: StoreBonusCampaign, done: string) {
    if (!value) return;
    const { id: about } = campaign;
    void saving.run(async (leaving) => {
      setNote(undefined);
      const show = (saved: StoreBonusList) => {
        change(() => saved);
        setName((now) => (now.trim() === campaign.name ? '' : now));
        setNote({ about, message: done, kind: 'good' });
      };
      try {
        show(await saveBonus(store, value, campaign));
      } catch (refusal) {
        // Only an answer may have got lost, maybe the last one's, or a colleague was faster.
        const now = await readBonuses(store).catch(() => undefined);
        if (now && holdsCampaign(now, campaign)) return show(now);
        if (now) change(() => now);
        const message = bonusFailure(refusal);
        setNote({ about, message });
        if (leaving.aborted) tellElsewhere(getToken, t, 'Bonus del negozio', message);
      }
    });
  }

  function create(id: string, entered: Campaign) {
    const campaign = newCampaign(id, entered);
    if (campaign) save(campaign, 'Campagna salvata. Si applica ai nuovi ordini.');
    else setNote({ message: 'Inserisci nome e moltiplicatore validi.' });
  }

  const { campaigns, canManage = false, newCampaignId } = value ?? {};
  return (
    <Card title="Bonus del negozio">
      <Text
        message="Vale il moltiplicatore più alto. Le campagne non si sommano. Gli ordini già preparati mantengono il loro bonus."
        style={prose}
      />
      {campaigns?.map((campaign) => (
        <CampaignCard
          campaign={campaign}
          disabled={busy}
          key={campaign.id}
          note={note?.about === campaign.id ? note : undefined}
          onToggle={canManage ? () => save(toggled(campaign), toggledText(campaign)) : undefined}
        />
      ))}
      {campaigns?.length === 0 ? <Text message="Nessuna campagna bonus." style={styles.text} /> : null}
      {canManage && newCampaignId ? (
        <CampaignEditor
          disabled={busy}
          name={name}
          onCreate={(entered) => create(newCampaignId, entered)}
          onName={setName}
        />
      ) : null}
      {busy ? <Spinner accessibilityMessage="Operazione in corso" /> : null}
      {failure ? <Notice message="Bonus non disponibili. Riapri e riprova." /> : null}
      {note && !campaigns?.some(({ id }) => id === note.about) ? <Notice {...note} /> : null}
      <Button disabled={busy} kind="quiet" message="Torna alla cassa" onPress={() => leave(onClose)} />
    </Card>
  );
}

const toggledText = (campaign: StoreBonusCampaign) =>
  isRunning(campaign)
    ? 'Campagna in pausa. I nuovi ordini non ricevono il bonus.'
    : 'Campagna attiva. Si applica ai nuovi ordini.';

type CardProps = { campaign: StoreBonusCampaign; disabled: boolean; note?: Note; onToggle?(): void };

function CampaignCard({ campaign, disabled, note, onToggle }: CardProps) {
  const { name, multiplierBps, bonusType } = campaign;
  const running = isRunning(campaign);
  return (
    <View style={styles.campaign}>
      <Text
        message={running ? '{name} · ×{multiplier} · Attivo' : '{name} · ×{multiplier} · In pausa'}
        style={styles.name}
        values={{ name, multiplier: multiplierBps / 10_000 }}
      />
      {bonusType === 'days' ? (
        <Days days={campaign.targetDays ?? []} />
      ) : (
        <Text
          message={bonusType === 'global' ? 'Tutto il negozio' : 'Prodotti selezionati'}
          style={smallPrint}
        />
      )}
      {onToggle ? (
        <Button
          disabled={disabled}
          kind="quiet"
          message={running ? 'Metti in pausa' : 'Attiva'}
          onPress={onToggle}
        />
      ) : null}
      {note ? <Notice {...note} /> : null}
    </View>
  );
}

function Days({ days }: { days: string[] }) {
  const named = WEEK_DAYS.filter((day) => days.includes(day)).map((day) => DAY_SHORT[day]);
  return (
    <Text style={smallPrint}>{named.flatMap((short, place) => (place > 0 ? [', ', short] : [short]))}</Text>
  );
}

const styles = StyleSheet.create({
  text: { color: colours.text, fontSize: font.body },
  campaign: { backgroundColor: colours.ground, borderRadius: radius.medium, gap: space.s, padding: space.m },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
});
