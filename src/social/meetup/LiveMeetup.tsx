import type { ReactNode } from 'react';
import { useNow } from '#/core/screen/useNow';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import type { MeetupStep } from '../meetupCommands';
import type { Meetup } from '../meetups';
import { offerRemaining } from '../meetupTimes';
import { offerLabels } from '../offers';
import type { RoadRoute } from '../roadRoute';
import { DistanceLine } from './DistanceLine';
import { Elapsed } from './Elapsed';
import { bothPoints } from './useRoadRoute';

export type StepProps = { meetup: Meetup; disabled: boolean; onStep(what: MeetupStep): void };

type Props = StepProps & {
  memberId?: string;
  road: RoadRoute | null;
  onOpenChat?(conversationId: string): void;
};

/** The meet-up that the member has now, from the offer to the second confirmation. */
export function LiveMeetup(props: Props) {
  const { meetup, memberId, disabled, onStep } = props;
  const now = useNow(15_000);
  const { t } = useAppPreferences();
  if (meetup.status === 'active') return <UnderWay {...props} />;
  const left = offerRemaining(meetup.expiresAt, now, t);
  const isMine = meetup.role === 'offerer';
  return (
    <MeetupBox>
      <MeetupHead meetup={meetup} memberId={memberId} />
      <Text
        message={
          isMine
            ? '{left} · senza risposta gli NB tornano disponibili'
            : '{left} · i NB dell’altra persona restano bloccati finché rispondi'
        }
        style={smallPrint}
        values={{ left }}
      />
      <OfferButtons disabled={disabled} meetup={meetup} onStep={onStep} />
    </MeetupBox>
  );
}

function UnderWay({ meetup, memberId, disabled, onStep, road, onOpenChat }: Props) {
  const { otherName: name, conversationId, cost, role } = meetup;
  const { t } = useAppPreferences();
  return (
    <MeetupBox isActive>
      <MeetupHead meetup={meetup} memberId={memberId} />
      <DistanceLine points={bothPoints(meetup)} road={road} />
      {conversationId && onOpenChat ? (
        <Button
          accessibilityLabel={`${t('Scrivi a')} ${name}`}
          kind="quiet"
          message="Scrivi in chat"
          onPress={() => onOpenChat(conversationId)}
        />
      ) : null}
      <DoneButton disabled={disabled} meetup={meetup} onStep={onStep} />
      <Text
        message={
          role === 'offerer'
            ? 'Alla doppia conferma {cost} NB passano a {name}.'
            : 'Alla doppia conferma ricevi {cost} NB da {name}.'
        }
        style={smallPrint}
        values={{ cost, name }}
      />
      <CancelLink disabled={disabled} onStep={onStep} />
    </MeetupBox>
  );
}

export function MeetupBox({ isActive = false, children }: { isActive?: boolean; children: ReactNode }) {
  return <View style={[styles.box, isActive && styles.active]}>{children}</View>;
}

/** Who it is with, and how it stands. */
export function MeetupHead({ meetup, memberId }: { meetup: Meetup; memberId?: string }) {
  const { t } = useAppPreferences();
  const { otherName: name, status, role, offerType, cost, startedAt } = meetup;
  const offer = t(offerLabels[offerType]);
  const isActive = status === 'active';
  const pending =
    role === 'receiver' ? '{name} ti offre {offer}!' : 'In attesa che {name} risponda… ({cost} NB bloccati)';
  return (
    <View style={styles.head}>
      {memberId ? <MemberAvatar id={memberId} name={name} size={40} /> : null}
      <Text
        accessibilityLiveRegion="polite"
        message={isActive ? 'In corso con {name} · {offer}' : pending}
        style={styles.title}
        values={{ name, offer, cost }}
      />
      {isActive ? <Elapsed startedAt={startedAt} /> : null}
    </View>
  );
}

/** What can be done about an offer that waits for its answer. */
export function OfferButtons({ meetup, disabled, onStep }: StepProps) {
  if (meetup.role === 'offerer') {
    return (
      <Button
        disabled={disabled}
        kind="quiet"
        message="Annulla offerta"
        onPress={() => onStep({ action: 'cancel' })}
      />
    );
  }
  return (
    <View style={styles.buttons}>
      <Button
        disabled={disabled}
        message="Accetta"
        onPress={() => onStep({ action: 'respond', accept: true })}
      />
      <Button
        disabled={disabled}
        kind="quiet"
        message="Rifiuta"
        onPress={() => onStep({ action: 'respond', accept: false })}
      />
    </View>
  );
}

export function DoneButton({ meetup, disabled, onStep }: StepProps) {
  if (meetup.myDone) return <Text message="✓ Confermato — in attesa dell’altro" style={styles.done} />;
  return (
    <Button
      disabled={disabled}
      message="Fatto — ci siamo incontrati"
      onPress={() => onStep({ action: 'done' })}
    />
  );
}

export function CancelLink({ disabled, onStep }: Omit<StepProps, 'meetup'>) {
  return (
    <TextLink
      disabled={disabled}
      message="Annulla connessione"
      onPress={() => onStep({ action: 'cancel' })}
    />
  );
}

const styles = StyleSheet.create({
  box: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    gap: space.s,
    padding: space.m,
  },
  active: { borderColor: colours.good },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  title: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '700', lineHeight: 21 },
  buttons: { flexDirection: 'row', gap: space.s },
  done: { color: colours.good, fontSize: font.body, fontWeight: '700' },
});
