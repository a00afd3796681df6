import { Button } from '#/ui/Button';

type Props = {
  icon: string;
  label: string;
  onPress(): void;
  busy?: boolean;
  disabled?: boolean;
  kind?: 'main' | 'quiet' | 'danger';
};

/** A button of the group's sheets, with its sign. */
export function ActionButton({ icon, label, kind = 'main', ...button }: Props) {
  return <Button {...button} icon={icon} kind={kind} message={label} />;
}
