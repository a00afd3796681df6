import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { type Store, useStore } from '#/core/screen/store';
import type { RunAction } from '#/core/screen/useOneAction';
import {
  normalizePhone,
  type PhoneVerificationResult,
  phoneVerificationMessage,
  phoneVerificationRequest,
} from './phoneVerification';

export type PhoneCheck = {
  phone: string;
  /**
   * "unanswered": the service didn't say whether it checks this number, which holds nobody up. "code": an SMS code is
   * awaited. "ready": nothing more is asked of this number.
   */
  state: 'idle' | 'unanswered' | 'code' | 'ready';
  smsCode: string;
  message: string;
  messageKind: 'good' | 'info' | 'error';
};

export const noCheck: PhoneCheck = {
  phone: '',
  state: 'idle',
  smsCode: '',
  message: '',
  messageKind: 'good',
};

function answered(
  kind: 'start' | 'check',
  { verified, codeSent }: PhoneVerificationResult,
): Partial<PhoneCheck> {
  if (verified) return { state: 'ready', message: 'Numero verificato.' };
  if (!codeSent) return { state: 'ready', message: 'Numero disponibile.' };
  const sent = 'Ti abbiamo inviato un SMS con il codice. Inseriscilo qui sotto.';
  return { state: 'code', message: kind === 'start' ? sent : '', messageKind: 'info' };
}

/** The phone number of the enrolment and its check by SMS. `onChange` hears of another number, and of each check. */
export function usePhoneCheck(
  draft: Store<{ phone: PhoneCheck }>,
  origin: string,
  getToken: GetToken,
  run: RunAction,
  onChange: () => void,
) {
  const check = useStore(draft, (now) => now.phone);
  const change = (fields: Partial<PhoneCheck>) => draft.change({ phone: { ...draft.now.phone, ...fields } });

  function verify(kind: 'start' | 'check') {
    const phone = normalizePhone(check.phone) ?? '';
    const code = check.smsCode.trim();
    const command =
      kind === 'start' ? ({ action: 'start', phone } as const) : ({ action: 'check', phone, code } as const);
    return run(async (leaving) => {
      onChange();
      change({ message: '', messageKind: 'good' });
      try {
        const result = await phoneVerificationRequest(origin, getToken, command, leaving);
        if (!leaving.aborted) change(answered(kind, result));
      } catch (failure) {
        if (leaving.aborted) return;
        // Where the service checks no numbers the person goes on; the enrolment itself still decides.
        const hasNoCheck = codeOf(failure) === 'PHONE_VERIFICATION_UNAVAILABLE' && kind === 'start';
        if (hasNoCheck) return change({ state: 'ready' });
        change({
          ...(check.state !== 'code' && { state: mayBeDone(failure) ? 'unanswered' : 'idle' }),
          message: phoneVerificationMessage(failure),
          messageKind: 'error',
        });
      }
    });
  }

  return {
    ...check,
    /** Another number must be verified again. */
    edit(phone: string) {
      onChange();
      change({ ...noCheck, phone });
    },
    /** The enrolment wants a check that was passed over. */
    ask: () => change({ ...noCheck, phone: draft.now.phone.phone }),
    typeCode: (smsCode: string) => change({ smsCode }),
    verify,
  };
}

export type PhoneChecking = ReturnType<typeof usePhoneCheck>;
