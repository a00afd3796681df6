import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { type CodeState, MissingCode } from '../MissingCode';
import { SavedLinks } from './SavedLinks';
import type { Links } from './useLinks';

type Props = { links: Links; hasCode: boolean; codeState: CodeState; onRetryCode(): void };

/** The ways to send the link, the marks to put on it, and the links made before. */
export function LinkForms({ links, hasCode, ...missing }: Props) {
  return (
    <>
      {hasCode ? null : <MissingCode {...missing} />}
      <QuickShare disabled={!hasCode} onShare={links.share} />
      <TrackedLink disabled={!hasCode} links={links} />
      <Notice message={links.message} />
      <SavedLinks links={links} />
      <View style={styles.notice}>
        <ShellIcon color={colours.info} name="BarChart3" size={18} />
        <Text
          message="Il tracciamento dettagliato di click e conversioni per link non è ancora disponibile — i link generati sopra funzionano regolarmente, ma senza statistiche per ora."
          style={styles.noticeText}
        />
      </View>
    </>
  );
}

const targets = [
  { id: 'whatsapp', label: 'WhatsApp', icon: 'WhatsApp' },
  { id: 'facebook', label: 'Facebook', icon: 'Facebook' },
  { id: 'instagram', label: 'Instagram', icon: 'Instagram' },
  { id: 'email', label: 'Email', icon: 'Mail' },
];

function QuickShare({ disabled, onShare }: { disabled: boolean; onShare(target: string): void }) {
  return (
    <View style={styles.group}>
      <Text message="Condividi Rapida" style={styles.label} />
      <View style={styles.targets}>
        {targets.map(({ id, label, icon }) => (
          <Pressable
            accessibilityMessage={label}
            accessibilityRole="button"
            accessibilityState={{ disabled }}
            disabled={disabled}
            key={id}
            onPress={() => onShare(id)}
            style={[styles.target, disabled && styles.off]}
          >
            <ShellIcon color={colours.text} name={icon} size={20} />
            <Text message={label} numberOfLines={1} style={styles.targetText} />
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const words = { autoCapitalize: 'none', autoCorrect: false, maxLength: 120 } as const;

function TrackedLink({ disabled, links }: { disabled: boolean; links: Links }) {
  const { tracking, setTracking, busy, generate } = links;
  return (
    <View style={styles.box}>
      <Text message="Link Personalizzato con Tracking" style={styles.label} />
      <View style={styles.fields}>
        <View style={styles.field}>
          <Field
            {...words}
            accessibilityMessage="Source"
            onChangeText={(source) => setTracking({ ...tracking, source })}
            placeholderMessage="Source (es. facebook)"
            value={tracking.source}
          />
        </View>
        <View style={styles.field}>
          <Field
            {...words}
            accessibilityMessage="Campaign"
            onChangeText={(campaign) => setTracking({ ...tracking, campaign })}
            placeholderMessage="Campaign (es. promo2024)"
            value={tracking.campaign}
          />
        </View>
      </View>
      <Button
        busy={busy}
        disabled={disabled}
        icon="Share2"
        message="Genera Link Tracciato"
        onPress={generate}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.s },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  targets: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  target: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flexBasis: '40%',
    flexDirection: 'row',
    flexGrow: 1,
    gap: space.s,
    justifyContent: 'center',
    minHeight: 48,
    paddingHorizontal: space.m,
  },
  targetText: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '600' },
  off: { opacity: 0.5 },
  box: { backgroundColor: colours.raised, borderRadius: radius.medium, gap: space.m, padding: space.m },
  fields: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  /** Their hints need the width. */
  field: { flexBasis: 220, flexGrow: 1 },
  notice: { flexDirection: 'row', gap: space.s },
  noticeText: { ...smallPrint, flex: 1 },
});
