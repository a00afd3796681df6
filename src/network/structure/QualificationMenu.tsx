import { useAppPreferences } from '#/ui/AppPreferences';
import { Dialog } from '#/ui/Dialog';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { TextLink } from '#/ui/TextLink';
import { colours, font, space } from '#/ui/theme';
import { type Qualification, qualificationColours, qualifications } from './qualifications';

type Choice = Qualification | null;
type Props = { visible: boolean; chosen: Choice; onChoose(choice: Choice): void; onClose(): void };

/** Whom the drawings show. */
export function QualificationMenu({ visible, chosen, onChoose, onClose }: Props) {
  const { t } = useAppPreferences();
  const choices: Choice[] = [null, ...qualifications];
  return (
    <Dialog onClose={onClose} visible={visible}>
      <View>
        {choices.map((choice) => {
          const name = choice ?? 'Tutte le qualifiche';
          return (
            <Pressable
              accessibilityLabel={choice ? `${t('Filtra')} ${t(name)}` : t(name)}
              accessibilityRole="button"
              accessibilityState={{ selected: choice === chosen }}
              key={name}
              onPress={() => {
                onChoose(choice);
                onClose();
              }}
              style={styles.choice}
            >
              <View
                style={[
                  styles.dot,
                  { backgroundColor: choice ? qualificationColours[choice] : 'transparent' },
                ]}
              />
              <Text message={name} style={styles.name} />
              {choice === chosen ? <ShellIcon color={colours.accentText} name="Check" size={20} /> : null}
            </Pressable>
          );
        })}
      </View>
      <TextLink message="Chiudi filtro" onPress={onClose} />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  choice: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 48 },
  dot: { borderRadius: 5, height: 10, width: 10 },
  name: { color: colours.text, flex: 1, fontSize: font.strong },
});
