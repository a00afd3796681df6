import { Text, type TextProps } from './kit';

/** What a person wrote, as it is: a plain text would be translated where it happens to say what the app says. */
export function Written({
  children,
  ...props
}: Omit<TextProps, 'children' | 'message'> & { children: string }) {
  return (
    <Text {...props}>
      {/* biome-ignore lint/complexity/noUselessFragments: what stands in one is left as it is */}
      <>{children}</>
    </Text>
  );
}
