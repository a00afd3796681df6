import type { ReactNode } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { languages, type Theme } from '#/ui/preferences';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';

const themes: { theme: Theme; label: string; icon: string }[] = [
  { theme: 'light', label: 'Chiaro', icon: 'Sun' },
  { theme: 'dark', label: 'Scuro', icon: 'Moon' },
  { theme: 'system', label: 'Automatico', icon: 'Monitor' },
];

const languageNames = {
  it: { name: 'Italiano', short: '🇮🇹 IT' },
  fr: { name: 'Français', short: '🇫🇷 FR' },
  en: { name: 'English', short: '🇬🇧 EN' },
  es: { name: 'Español', short: '🇪🇸 ES' },
};

/** The theme and the language of the whole app. */
export function AppearancePreferences() {
  const { preferences, ready, busy, error, save, reload, t } = useAppPreferences();
  const disabled = !ready || busy;
  return (
    <View style={styles.appearance}>
      <Group hint="Scegli come visualizzare l’app" label="Tema" title="Aspetto">
        {themes.map(({ theme, label, icon }) => {
          const chosen = preferences.theme === theme;
          return (
            <Option
              chosen={chosen}
              disabled={disabled}
              key={theme}
              label={t(label)}
              onPress={() => void save({ theme })}
            >
              <ShellIcon color={chosen ? colours.accentText : colours.muted} name={icon} size={20} />
              <Text message={label} style={[styles.text, chosen && styles.chosenText]} />
            </Option>
          );
        })}
      </Group>
      <Group hint="Cambia subito la lingua dell’app" label="Lingua" title="Lingua">
        {languages.map((language) => {
          const chosen = preferences.language === language;
          const { name, short } = languageNames[language];
          return (
            <Option
              chosen={chosen}
              disabled={disabled}
              key={language}
              label={name}
              onPress={() => void save({ language })}
            >
              <Text style={[styles.text, chosen && styles.chosenText]}>{short}</Text>
            </Option>
          );
        })}
      </Group>
      {busy ? <Text message="Salvataggio…" style={styles.hint} /> : null}
      <Failure message={error} onRetry={reload} />
    </View>
  );
}

type GroupProps = { title: string; hint: string; label: string; children: ReactNode };

function Group({ title, hint, label, children }: GroupProps) {
  return (
    <View style={styles.group}>
      <Text accessibilityRole="header" message={title} style={styles.title} />
      <Text message={hint} style={styles.hint} />
      <View accessibilityMessage={label} accessibilityRole="radiogroup" style={styles.options}>
        {children}
      </View>
    </View>
  );
}

type OptionProps = {
  /** As it is spoken. */
  label: string;
  chosen: boolean;
  disabled: boolean;
  onPress(): void;
  children: ReactNode;
};

function Option({ label, chosen, disabled, onPress, children }: OptionProps) {
  return (
    <Pressable
      accessibilityLabel={label}
      accessibilityRole="radio"
      accessibilityState={{ checked: chosen, disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.option, chosen && styles.chosen]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  appearance: { gap: space.l, padding: space.l },
  group: { gap: space.xs },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  hint: { color: colours.muted, fontSize: font.small },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, marginTop: space.s },
  option: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderColor: 'transparent',
    borderRadius: radius.medium,
    borderWidth: 2,
    flexBasis: 60,
    flexGrow: 1,
    gap: space.xs,
    justifyContent: 'center',
    minHeight: 48,
    paddingVertical: space.s,
  },
  chosen: { backgroundColor: colours.accentGround, borderColor: colours.accent },
  text: { color: colours.muted, fontSize: font.small, fontWeight: '700' },
  chosenText: { color: colours.text },
});
