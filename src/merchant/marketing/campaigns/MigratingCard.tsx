import { Card } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { prose } from '#/ui/theme';

type Props = { title: string; back: string; onBack(): void };

/** A part that has not come over yet, and the way back. */
export function MigratingCard({ title, back, onBack }: Props) {
  return (
    <Card title={title}>
      <Text message="Sezione Nubix in migrazione: non è ancora disponibile su ZEFO." style={prose} />
      <TextLink message={back} onPress={onBack} />
    </Card>
  );
}
