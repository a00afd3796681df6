/*
 * Shows a register for reading: its guide, the answers, the submission, the issues and the
 * history. Nothing is changed here; a press only calls back to the caller, and `allowedActions` of
 * the register decides which of these buttons exist. `Issue` and `HistoryEntry` are exported as
 * building blocks: both take children, which they put at the end of their card, and `HistoryEntry`
 * also takes further details and more than one register to find names in.
 */
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { Lines, Recorded } from './MissionParts';
import { missionTime, shortId, told } from './missionFormats';
import { answerDetails, answerName, answerTo, inUse } from './registerAnswers';
import { SupervisionButton, supervisionStyle } from './SupervisionLook';
import type {
  SupervisionDetail,
  SupervisionEvent,
  SupervisionIssue,
  SupervisionItem,
  SupervisionRegister,
} from './supervisionRecords';
import { supervisionStatus } from './supervisionStatus';

type Props = {
  detail: SupervisionDetail;
  events: SupervisionEvent[];
  /** Whoever looks at it. */
  accountId: string;
  disabled: boolean;
  onAcceptGuide(): void;
  onFillIn(): void;
  onAmend(): void;
};

/** A register as it stands, and what may be done with it. */
export function RegisterRecord({ detail, events, accountId, disabled, ...props }: Props) {
  const { register, issues } = detail;
  // Allowed actions decide whether a button is drawn at all, while `disabled` only stops one that
  // is drawn. An action missing from the list therefore leaves no greyed button behind.
  const may = (action: SupervisionRegister['allowedActions'][number]) =>
    register.allowedActions.includes(action);
  // The fill-in button becomes the main one only once the guide is accepted; until then that look
  // belongs to the guide's own button. The issues lose their heading when there are none, whereas
  // the history keeps its heading even without events.
  return (
    <>
      <Guide
        disabled={disabled}
        onAccept={may('acceptGuide') ? props.onAcceptGuide : undefined}
        register={register}
      />
      {may('saveDraft') ? (
        <SupervisionButton
          disabled={disabled}
          label="Compila il registro"
          main={!!register.guideAcceptedAt}
          onPress={props.onFillIn}
        />
      ) : null}
      {inUse(register.items).map((item) => (
        <Answered detail={detail} item={item} key={item.id} />
      ))}
      {register.submittedAt ? <Submission register={register} /> : null}
      {may('amend') ? (
        <SupervisionButton disabled={disabled} label="Aggiungi rettifica" onPress={props.onAmend} />
      ) : null}
      {issues.length > 0 ? <Heading message="Anomalie" /> : null}
      {issues.map((issue) => (
        <Issue issue={issue} key={issue.issueId} />
      ))}
      <Heading message="Storia del registro" />
      {events.map((event) => (
        <HistoryEntry accountId={accountId} event={event} key={event.eventId} signers={[register]} />
      ))}
    </>
  );
}

const Heading = ({ message }: { message: string }) => (
  <Text accessibilityRole="header" message={message} style={supervisionStyle.heading} />
);

/**
 * Without `onAccept` the guide can only be read; `RegisterRecord` leaves it out when `acceptGuide`
 * is not allowed.
 */
type GuideProps = { register: SupervisionRegister; disabled: boolean; onAccept?(): void };

/**
 * An acceptance time wins over `onAccept`: once it is set the card tells the time and offers no
 * button, even if the action is still allowed.
 */
function Guide({ register, disabled, onAccept }: GuideProps) {
  const { t } = useAppPreferences();
  const { guide, guideAcceptedAt } = register;
  return (
    <View style={supervisionStyle.card}>
      <Heading message="Guida" />
      <Recorded text={guide} />
      {guideAcceptedAt ? (
        <Written style={supervisionStyle.copy}>
          {named(t, 'Guida confermata', missionTime(guideAcceptedAt))}
        </Written>
      ) : onAccept ? (
        <SupervisionButton disabled={disabled} label="Ho letto la guida" main onPress={onAccept} />
      ) : null}
    </View>
  );
}

/**
 * The answer is looked up through `answerTo` rather than straight in `answers`, the same way as
 * the form does it, so both read an item alike.
 */
function Answered({ item, detail }: { item: SupervisionItem; detail: SupervisionDetail }) {
  const { t } = useAppPreferences();
  const answer = answerTo(detail.register.answers, item);
  return (
    <View style={supervisionStyle.card}>
      <Text style={supervisionStyle.heading}>{item.title}</Text>
      <Text style={supervisionStyle.copy}>{item.description}</Text>
      <Text message={answerName(answer)} style={supervisionStyle.text} />
      <Lines lines={answerDetails(answer, detail.recipients, t)} />
    </View>
  );
}

/**
 * Drawn only when `submittedAt` is set. The empty strings satisfy the types of the two nullable
 * fields; the one for the time is not reached from `RegisterRecord`.
 */
function Submission({ register }: { register: SupervisionRegister }) {
  const { signatureName, submittedAt, declaration } = register;
  return (
    <View style={supervisionStyle.card}>
      <Heading message="Registro inviato" />
      <Written style={supervisionStyle.text}>
        {told(signatureName ?? '', missionTime(submittedAt ?? ''))}
      </Written>
      <Text message="Testo originale registrato" style={supervisionStyle.copy} />
      <Recorded text={declaration} />
      <Text
        message="L’invio non timbra l’uscita. Torna alla presenza per uscire con una nuova conferma."
        style={supervisionStyle.copy}
      />
    </View>
  );
}

type IssueProps = { issue: SupervisionIssue; children?: React.ReactNode };

/**
 * The title and the status name go through `t`, while `problem` and `actionNote` are handed on as
 * they were recorded.
 */
export function Issue({ issue, children }: IssueProps) {
  const { t } = useAppPreferences();
  const { title, status, problem, actionNote } = issue;
  return (
    <View style={supervisionStyle.card}>
      <Written style={supervisionStyle.heading}>{told(t(title), t(supervisionStatus[status]))}</Written>
      <Lines lines={[problem, actionNote]} />
      {children}
    </View>
  );
}

type EntryProps = {
  event: SupervisionEvent;
  accountId: string;
  /** Registers whose signatures tell the names of accounts. */
  signers: SupervisionRegister[];
  /** What else the event tells. */
  details?: string[];
  children?: React.ReactNode;
};

/**
 * Tells one event: its type, the details, when and by whom, then the note. An event carries only
 * the id of its actor, so the name has to be found elsewhere.
 */
export function HistoryEntry({ event, accountId, signers, details = [], children }: EntryProps) {
  const { t } = useAppPreferences();
  const { type, createdAt, actorId, note } = event;
  // The first register signed by this actor gives the name, so the order of `signers` matters if
  // an account signed under two names.
  const signer = signers.find(({ signedBy }) => signedBy === actorId)?.signatureName;
  // With `actorId` 'a1', a viewer 'a1' reads "Tu"; another viewer reads the signature name, say
  // 'Anna', if a register was signed by 'a1', and otherwise the short id.
  const actor = actorId === accountId ? t('Tu') : (signer ?? shortId(actorId));
  return (
    <View style={supervisionStyle.card}>
      <Text message={type} style={supervisionStyle.heading} />
      <Lines lines={details} />
      <Written style={supervisionStyle.copy}>{told(missionTime(createdAt), actor)}</Written>
      <Lines lines={[note]} />
      {children}
    </View>
  );
}
