/*
 * Keeps what a group's card shows and runs what is done there. The group is read through
 * `useReading`, and both kinds of change, a command or a new photo, pass through the one runner of
 * `useOneAction`. Each change first clears the outcome, then sets a good text or hands its failure
 * to `complain`. A command that went through is followed by `onChanged` and a new reading, except
 * for leaving, which ends in `onLeft`.
 */
import { useState } from 'react';
import { prepareJpeg } from '#/core/pictures/fittingJpeg';
import { ApiError } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { deletePicture, pickPicture } from '#/platform/pictures';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import {
  type GroupAnswer,
  type GroupFields,
  groupPhotoUploadBase64,
  readGroup,
  sendGroup,
  sendGroupPhoto,
} from './groupClient';
import { groupFailure, groupPhotoFailure } from './groupFailure';
import { groupPhotoChanged, groupPhotoStore } from './groupPhotos';

export type GroupCardOptions = {
  origin: string;
  getToken: GetToken;
  conversationId: string;
  /** Something about the group is another now. */
  onChanged(): void;
  onLeft(): void;
};

type OwnFields = Exclude<GroupFields, { op: 'create' | 'join' }>;
/**
 * The conditional type works on each member of the union by itself. A plain `Omit` on the whole
 * union would keep just the keys that its members share, and the fields of a single `op` would be
 * lost.
 */
type About<Fields> = Fields extends unknown ? Omit<Fields, 'conversationId'> : never;

/** What is done about the group; its name and the rest are read again after each change. */
type GroupStep = About<OwnFields>;
/**
 * `const Step` keeps `op` as a literal, so `Extract` can find the answer type that belongs to this
 * very step for `onDone`.
 */
export type RunStep = <const Step extends GroupStep>(
  step: Step,
  done?: string,
  onDone?: (answer: GroupAnswer<Extract<GroupFields, { op: Step['op'] }>>) => void,
) => Promise<void>;

const unknown = 'Esito non ricevuto. Controlla lo stato prima di ripetere.';

type Outcome = { text: string; kind: 'good' | 'error' };

const nothing: Outcome = { text: '', kind: 'good' };

/** A group as its card shows it, and what is done there: one thing at a time. */
export function useGroupCard({ origin, getToken, conversationId, onChanged, onLeft }: GroupCardOptions) {
  const group = useReading({
    about: [origin, getToken, conversationId],
    read: (signal) => readGroup(origin, getToken, conversationId, signal),
    on: onEndedElsewhere,
  });
  const { t } = useAppPreferences();
  const [outcome, setOutcome] = useState(nothing);
  const { busy, run } = useOneAction();

  // With `isOpen` the change may have been made although no answer came: the refusal gives way to
  // `unknown`, and group and photo are asked for again so that the card shows how things stand.
  function complain(leaving: AbortSignal, refusal: string, isOpen: boolean) {
    const text = isOpen ? unknown : refusal;
    setOutcome({ text, kind: 'error' });
    if (leaving.aborted) tellElsewhere(getToken, t, 'Scheda del gruppo', text);
    if (!isOpen) return;
    void group.read();
    void groupPhotoStore.request(conversationId);
  }

  /** Whoever is in a group no more can't read it either. */
  async function isOut(): Promise<boolean> {
    // Just 403 and 404 count as being out. Any other failure, such as a lost connection, proves
    // nothing and gives false.
    const { failure } = await group.refresh();
    return failure instanceof ApiError && [403, 404].includes(failure.status);
  }

  const send: RunStep = (step, done = '', onDone) =>
    run(async (leaving) => {
      setOutcome(nothing);
      const fields = { ...step, conversationId } as OwnFields;
      try {
        // Nothing aborts this signal: leaving the card doesn't cut off a command on its way.
        const answer = await sendGroup(origin, getToken, fields, new AbortController().signal);
        if (onDone) onDone(answer as Parameters<typeof onDone>[0]);
        setOutcome({ text: done, kind: 'good' });
      } catch (failure) {
        const isOpen = mayBeDone(failure);
        // The answer to leaving was lost, but a group that can't be read any more shows that it
        // worked.
        if (step.op === 'leave' && isOpen && (await isOut())) return onLeft();
        return complain(leaving, groupFailure(failure), isOpen);
      }
      if (step.op === 'leave') return onLeft();
      onChanged();
      await group.read();
    });

  const changePhoto = () =>
    run(async (leaving) => {
      setOutcome(nothing);
      // Until this is true a failure came from picking or preparing, so it can't have an open
      // outcome, whatever `mayBeDone` says.
      let isSent = false;
      try {
        const picture = await pickPicture({ quality: 0.8, crop: [1, 1] });
        if (!picture) return;
        const base64 = await prepareJpeg(picture.uri, picture.width, groupPhotoUploadBase64).finally(() =>
          deletePicture(picture.uri),
        );
        isSent = true;
        const { signal } = new AbortController();
        const { revision } = await sendGroupPhoto(origin, getToken, conversationId, base64, signal);
        groupPhotoChanged(conversationId, { revision, base64 });
        setOutcome({ text: 'Foto del gruppo aggiornata.', kind: 'good' });
        onChanged();
      } catch (failure) {
        complain(leaving, groupPhotoFailure(failure), isSent && mayBeDone(failure));
      }
    });

  return { group, outcome, busy, send, changePhoto };
}
