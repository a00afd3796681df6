import type { ReactNode } from 'react';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { Button, type ButtonLook } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { WalletContact } from '../walletRecords';

type Props = {
  contact: WalletContact;
  disabled: boolean;
  onSend(): void;
  /** Stands below who it is, and beside the way to send them points. */
  totals?: ReactNode;
  children?: ReactNode;
};

/** Somebody to send points to. */
export function ContactCard({ contact, disabled, onSend, totals, children }: Props) {
  const { id, name, username, email, avatarUrl } = contact;
  const { t } = useAppPreferences();
  return (
    <View style={[styles.card, !children && styles.short]}>
      <View style={styles.person}>
        <MemberAvatar id={id} legacyUrl={avatarUrl} name={name} size={42} />
        <View style={styles.words}>
          <Written style={styles.name}>{name}</Written>
          {username ? <Text style={smallPrint}>@{username}</Text> : null}
          {email ? <Text style={smallPrint}>{email}</Text> : null}
          {totals}
        </View>
      </View>
      <View style={styles.actions}>
        <Button
          accessibilityLabel={filled(t('Invia punti a {name}'), { name })}
          disabled={disabled}
          kind="send"
          look={contactActions}
          message="Invia punti"
          onPress={onSend}
        />
        {children}
      </View>
    </View>
  );
}

type SavedProps = Omit<Props, 'children'> & {
  onFavorite(isFavorite: boolean): void;
  onRemove(): void;
};

/** Somebody whom the member has sent points to before. */
export function SavedContactCard({ onFavorite, onRemove, ...card }: SavedProps) {
  const { contact, disabled } = card;
  const { name, isFavorite, totalSent, totalReceived } = contact;
  const { t } = useAppPreferences();
  const isMarked = isFavorite === true;
  return (
    <ContactCard
      {...card}
      totals={
        <Text style={smallPrint}>
          ↑ {totalSent ?? '—'} NB · ↓ {totalReceived ?? '—'} NB
        </Text>
      }
    >
      <Button
        accessibilityLabel={`${t(isMarked ? 'Rimuovi dai preferiti' : 'Aggiungi ai preferiti')} ${name}`}
        disabled={disabled}
        kind={isMarked ? 'marked' : undefined}
        look={contactActions}
        message={isMarked ? '★ Preferito' : '☆ Preferito'}
        onPress={() => onFavorite(!isMarked)}
      />
      <Button
        accessibilityLabel={filled(t('Rimuovi contatto {name}'), { name })}
        disabled={disabled}
        look={contactActions}
        message="Rimuovi"
        onPress={onRemove}
      />
    </ContactCard>
  );
}

const contactActions: ButtonLook<'send' | 'marked'> = {
  button: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 38,
    paddingHorizontal: space.m,
  },
  text: { color: colours.text, fontSize: font.small, fontWeight: '700' },
  kinds: {
    send: { text: { color: colours.accentText } },
    marked: { text: { color: colours.gold } },
  },
  pressed: 0.8,
  off: 0.5,
  lines: 1,
};

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.m },
  short: { alignItems: 'center', flexDirection: 'row' },
  person: { flexDirection: 'row', flexGrow: 1, flexShrink: 1, gap: space.m },
  words: { flex: 1, justifyContent: 'center' },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
