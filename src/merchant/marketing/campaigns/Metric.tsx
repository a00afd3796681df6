/*
 * Draws a captioned value with an icon in a box, where big raises the icon from 15 to 18 and the
 * text from 'strong' to 'title' together.
 */
import { Figure } from '#/ui/Figures';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours } from '#/ui/theme';

type Props = { icon: string; label: string; value: string; big?: boolean };

/** One figure of the campaigns. */
export function Metric({ icon, label, value, big = false }: Props) {
  return (
    <Figure
      caption={label}
      ground="box"
      sign={<ShellIcon color={colours.accentText} name={icon} size={big ? 18 : 15} />}
      size={big ? 'title' : 'strong'}
      value={value}
    />
  );
}
