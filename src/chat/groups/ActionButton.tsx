import { Button } from '#/ui/Button';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours } from '#/ui/theme';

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
  return (
    <Button
      {...button}
      icon={<ShellIcon color={kind === 'quiet' ? colours.text : '#fff'} name={icon} size={18} />}
      kind={kind}
      message={label}
    />
  );
}
