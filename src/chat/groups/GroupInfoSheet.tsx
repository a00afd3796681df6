import { unread } from '#/core/requests/apiError';
import type { Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Alert, StyleSheet, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { ReadingView } from '#/ui/ReadingView';
import type { GroupInfo } from '../groupRules';
import { ChatSheet } from '../sheets/ChatSheet';
import { SheetTile } from '../sheets/SheetTile';
import { AdminTools } from './AdminTools';
import { GroupAvatar } from './GroupAvatar';
import { afterAsking, groupFailure } from './groupFailure';
import { Participants } from './Participants';
import { type GroupCardOptions, type RunStep, useGroupCard } from './useGroupCard';

const unreadGroup = afterAsking(groupFailure, unread);

/** A group's card: who is in it, and what its administrators can change. */
export function GroupInfoSheet({ onClose, ...options }: GroupCardOptions & { onClose(): void }) {
  const { origin, getToken, conversationId } = options;
  const { group, outcome, busy, send, changePhoto } = useGroupCard(options);
  const { value } = group;
  return (
    <ChatSheet
      // In sight also from the end of a long list of people.
      footer={outcome.text ? <Notice kind={outcome.kind} message={outcome.text} /> : undefined}
      onClose={onClose}
      tall
      title={value?.title ?? 'Gruppo'}
      written={value !== undefined}
    >
      <ReadingView message={unreadGroup} reading={group} waiting="Caricamento gruppo">
        {(info) => (
          <>
            <View style={styles.picture}>
              <GroupAvatar conversationId={conversationId} size={84} />
            </View>
            {info.myRole === 'admin' ? (
              <AdminTools
                busy={busy}
                getToken={getToken}
                group={info}
                onPhoto={changePhoto}
                onStep={send}
                origin={origin}
              />
            ) : null}
            <Participants busy={busy} group={info} onStep={send} />
            <Leave busy={busy} group={info} onStep={send} />
          </>
        )}
      </ReadingView>
    </ChatSheet>
  );
}

function Leave({ group, busy, onStep }: { group: GroupInfo; busy: boolean; onStep: RunStep }) {
  const { t } = useAppPreferences();
  const { myRole, participants } = group;
  const admins = participants.filter(({ role }) => role === 'admin').length;
  const handsOver = myRole === 'admin' && admins === 1 && participants.length > 1;
  return (
    <SheetTile
      color="#ef4444"
      disabled={busy}
      hint={
        handsOver
          ? 'Sei l’unico admin: il gruppo passerà a chi c’è da più tempo'
          : 'Non riceverai più i messaggi di questo gruppo'
      }
      icon="LogOut"
      label="Esci dal gruppo"
      onPress={() => askToLeave(t, () => void onStep({ op: 'leave' }, 'Sei uscito dal gruppo.'))}
    />
  );
}

function askToLeave(t: Translate, leave: () => void) {
  Alert.alert(
    t('Uscire dal gruppo?'),
    t('Non potrai più leggere né scrivere qui. Per rientrare servirà un invito.'),
    [
      { text: t('Annulla'), style: 'cancel' },
      { text: t('Esci'), style: 'destructive', onPress: leave },
    ],
  );
}

const styles = StyleSheet.create({ picture: { alignItems: 'center' } });
