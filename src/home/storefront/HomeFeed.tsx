import type { ReactNode } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { SideRow } from '#/ui/SideRow';
import { Written } from '#/ui/Written';
import { BlockHead } from '../BlockHead';
import { nb } from '../homeColours';
import { IconBadge } from '../IconBadge';
import type { HomeNotice, homeOrders } from './feed';

type Props = Pick<ReturnType<typeof homeOrders>, 'activeOrder' | 'activeOrderTitle'> & {
  notice?: HomeNotice | null;
  onOrders?: () => void;
  onNotice?: (notice: HomeNotice) => void;
};

/** What concerns the member right now: the order on its way, and the latest notice. */
export function HomeFeed({ activeOrder, activeOrderTitle, notice, onOrders, onNotice }: Props) {
  const order = onOrders && activeOrder;
  const news = onNotice && notice;
  if (!order && !news) return null;
  return (
    <View accessibilityMessage="Adesso per te" style={styles.feed}>
      <BlockHead title="Adesso per te" />
      <SideRow gap={10}>
        {order ? (
          <FeedCard
            icon="PackageCheck"
            label="Il tuo ordine"
            message="Apri i miei ordini dalla Home"
            news={[activeOrderTitle ?? '', order.storeName]}
            onPress={onOrders}
          >
            <Text message={activeOrderTitle ?? ''} numberOfLines={2} style={styles.title} />
            <Written numberOfLines={1} style={styles.detail}>
              {order.storeName}
            </Written>
          </FeedCard>
        ) : null}
        {news ? (
          <FeedCard
            icon="Bell"
            label="È successo qualcosa"
            message="Apri ciò che è successo"
            news={[news.title, news.message]}
            onPress={() => onNotice(news)}
          >
            <Text numberOfLines={1} style={styles.title}>
              {news.title || 'Nuovo aggiornamento'}
            </Text>
            <Text numberOfLines={2} style={styles.detail}>
              {news.message}
            </Text>
          </FeedCard>
        ) : null}
      </SideRow>
    </View>
  );
}

type CardProps = {
  icon: string;
  label: string;
  message: string;
  /** What the card tells, for who can't see it. */
  news: string[];
  onPress(): void;
  children: ReactNode;
};

function FeedCard({ icon, label, message, news, onPress, children }: CardProps) {
  const { t } = useAppPreferences();
  return (
    <Pressable
      accessibilityMessage={message}
      accessibilityRole="button"
      accessibilityValue={{ text: news.map(t).join(', ') }}
      onPress={onPress}
      style={styles.card}
    >
      <IconBadge name={icon} />
      <View style={styles.words}>
        <Text message={label} style={styles.label} />
        {children}
      </View>
      <ShellIcon color={nb.muted} name="ChevronRight" size={18} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  feed: { gap: 4 },
  card: {
    alignItems: 'center',
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 18,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 10,
    minHeight: 96,
    padding: 12,
    width: 280,
  },
  words: { flex: 1, gap: 2 },
  label: { color: nb.muted, fontSize: 10, fontWeight: '800', letterSpacing: 0.8, textTransform: 'uppercase' },
  title: { color: nb.fg, fontSize: 14, fontWeight: '800', lineHeight: 18 },
  detail: { color: nb.muted, fontSize: 12, lineHeight: 16 },
});
