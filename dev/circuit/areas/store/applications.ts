import type { PvApplication, PvDecision } from '#/merchant/application/applicationClient';
import {
  legalForms,
  type PvApplicationForm,
  pvCategories,
  validateApplication,
  withPlainNumbers,
} from '#/merchant/application/applicationForm';
import { consentsComplete, PV_CONSENT_ITEMS } from '#/merchant/application/consents';
import { PV_CONTRACT_VERSION } from '#/merchant/application/contractVersion';
import type { Circuit } from '../../machine/call';
import { type Command, commandArea } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { isAdministrator, type Person } from '../../town/people';
import { notify } from '../notifications';
import { openStore } from './newStore';

export type Application = PvApplication & {
  form: PvApplicationForm;
  applicant: Person;
  requestKey: string;
  consents: string[];
};

/** How many of one person's may wait for their decision. */
const most = 10;

/** Members apply with a store of theirs, and administrators decide. */
export const pvApplications = commandArea('pv-applications', {
  context: ({ person }) => ({ actorId: person.userId }),
  mine: ({ person, circuit }) => ({
    applications: applicationsOf(circuit)
      .filter(({ applicant }) => applicant.userId === person.userId)
      .map(shown),
    personalEmail: person.email,
  }),
  pending: ({ person, circuit }) => {
    need(isAdministrator(person), 'FORBIDDEN');
    const waiting = applicationsOf(circuit).filter(({ status }) => status === 'pending');
    return { applications: waiting.map((one) => ({ ...shown(one), applicant_email: one.applicant.email })) };
  },
  submit,
  review: ({ person, body, circuit }: Command<Review>) => {
    need(isAdministrator(person), 'FORBIDDEN');
    decide(body, circuit);
    return {};
  },
});

/** Newest first. */
export function applicationsOf(circuit: Circuit): Application[] {
  return circuit.state('store applications', () => [firstApplication(circuit)]);
}

/** Emma has applied, and waits. */
function firstApplication(circuit: Circuit): Application {
  const applicant = circuit.person('Emma Dubois');
  const form: PvApplicationForm = {
    store_name: 'Le Fournil d’Emma',
    business_name: 'Le Fournil SRL',
    legal_form: 'SRL',
    vat_number: 'BE0784512936',
    company_number: '0784512936',
    owner_name: applicant.name,
    address: 'Rue Puits-en-Sock 54',
    city: 'Liège',
    postal_code: '4020',
    phone: '+32 484 36 71 25',
    email: 'bonjour@lefournil.test',
    category: 'pasticceria',
    accepts_delivery: false,
    iban: '',
  };
  return {
    ...form,
    id: crypto.randomUUID(),
    status: 'pending',
    created_at: new Date(circuit.now() - 26 * 3_600_000).toISOString(),
    contract_version: PV_CONTRACT_VERSION,
    form,
    applicant,
    requestKey: crypto.randomUUID(),
    consents: PV_CONSENT_ITEMS.map(({ id }) => id),
  };
}

type Submission = {
  action: string;
  requestKey: string;
  form: PvApplicationForm;
  contractVersion: string;
  consents: string[];
  userAgent?: string;
};

/** One application for each key, whatever comes under it a second time. */
function submit({ person, body, circuit }: Command<Submission>) {
  const known = applicationsOf(circuit);
  const own = known.filter(({ applicant }) => applicant.userId === person.userId);
  if (own.some(({ requestKey }) => requestKey === body.requestKey?.toLowerCase())) return {};
  const form = soundForm(body, person);
  need(consentsComplete(Object.fromEntries(body.consents.map((id) => [id, true]))), 'PV_CONSENT_REQUIRED');
  need(isPlain(body.userAgent ?? '', 300), 'INVALID_PV_APPLICATION');
  need(own.filter(({ status }) => status === 'pending').length < most, 'PV_APPLICATION_LIMIT');
  const { accepts_delivery: _, ...texts } = form;
  known.unshift({
    ...texts,
    id: crypto.randomUUID(),
    status: 'pending',
    created_at: new Date(circuit.now()).toISOString(),
    contract_version: body.contractVersion,
    form,
    applicant: person,
    requestKey: body.requestKey.toLowerCase(),
    consents: PV_CONSENT_ITEMS.map(({ id }) => id).filter((id) => body.consents.includes(id)),
  });
  return {};
}

const caps: Record<Exclude<keyof PvApplicationForm, 'accepts_delivery'>, number> = {
  store_name: 150,
  business_name: 150,
  legal_form: 20,
  vat_number: 20,
  company_number: 20,
  owner_name: 150,
  address: 200,
  city: 100,
  postal_code: 20,
  phone: 80,
  email: 254,
  category: 20,
  iban: 60,
};
const uuid = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i;
const keys = ['action', 'requestKey', 'form', 'contractVersion', 'consents', 'userAgent'];

function soundForm(body: Submission, { email }: Person): PvApplicationForm {
  const { requestKey, form, contractVersion, consents } = body;
  const sent: Partial<PvApplicationForm> = Object.assign({ iban: '' }, form);
  const isWhole =
    Object.keys(body).every((key) => keys.includes(key)) &&
    uuid.test(requestKey) &&
    contractVersion === PV_CONTRACT_VERSION &&
    Array.isArray(consents) &&
    Object.entries(caps).every(([name, cap]) => isPlain(sent[name as keyof typeof caps], cap));
  need(isWhole, 'INVALID_PV_APPLICATION');
  const trimmed = Object.keys(caps).map((name) => [name, sent[name as keyof typeof caps]?.trim()]);
  const sound: PvApplicationForm = withPlainNumbers({
    ...Object.fromEntries(trimmed),
    accepts_delivery: sent.accepts_delivery === true,
  });
  const isSound =
    legalForms.includes(sound.legal_form) &&
    pvCategories.includes(sound.category) &&
    /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(sound.email) &&
    Object.keys(validateApplication(sound, email)).length === 0;
  need(isSound, 'INVALID_PV_APPLICATION');
  return sound;
}

/** Text of at most so many characters, on one line. */
function isPlain(value: unknown, cap: number): boolean {
  return typeof value === 'string' && value.length <= cap && /^[^\p{Cc}]*$/u.test(value);
}

type Review = { applicationId: string; decision: PvDecision; reason: string };

/** An approval opens the store, with the applicant as its owner. */
export function decide({ applicationId, decision, reason }: Review, circuit: Circuit): void {
  need(['approve', 'reject'].includes(decision) && isPlain(reason, 1000), 'INVALID_PV_APPLICATION');
  need(reason.trim().length >= 5, 'PV_REASON_REQUIRED');
  const application = applicationsOf(circuit).find(({ id }) => id === applicationId.toLowerCase());
  need(application, 'PV_APPLICATION_NOT_FOUND');
  const { applicant, form, store_name: name } = application;
  if (application.status === 'approved') return need(decision === 'approve', 'PV_APPLICATION_APPROVED');
  if (decision === 'reject') {
    Object.assign(application, { status: 'rejected', rejection_reason: reason.trim() });
  } else {
    need(applicant.memberId, 'PV_OWNER_NOT_MEMBER');
    Object.assign(application, { status: 'approved', merchant_id: openStore(form, applicant, circuit) });
  }
  const isOpen = decision === 'approve';
  const { merchant_id: merchantId } = application;
  notify(circuit, applicant, {
    type: 'pv_application',
    title: isOpen ? 'Candidatura approvata' : 'Candidatura rifiutata',
    message: isOpen ? `${name} è pronto.` : `${name}: ${reason.trim()}`,
    payload: { status: isOpen ? 'approved' : 'rejected', ...(merchantId && { merchantId }) },
  });
}

function shown({ form: _, applicant: _a, requestKey: _k, consents: _c, ...application }: Application) {
  return application;
}
