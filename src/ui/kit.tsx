import {
  Children,
  type ComponentProps,
  type ComponentPropsWithRef,
  type ComponentRef,
  type ComponentType,
  createContext,
  type ReactNode,
  type RefObject,
  use,
  useContext,
  useImperativeHandle,
  useRef,
} from 'react';
import {
  type AccessibilityProps,
  type AccessibilityState,
  ActivityIndicator as PlatformActivityIndicator,
  Image as PlatformImage,
  Pressable as PlatformPressable,
  ScrollView as PlatformScrollView,
  Text as PlatformText,
  TextInput as PlatformTextInput,
  View as PlatformView,
  type PressableStateCallbackType,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { SafeAreaView as PlatformSafeAreaView } from 'react-native-safe-area-context';
import { type filled, type Translate, worded } from '#/i18n/filled';
import { FittingText } from '#/platform/fittingText';
import { useAppPreferences } from './AppPreferences';
import { coloredSurface, lightForeground, lightStyle } from './lightTheme';
import { noteTyping, useMeantPresses } from './secondTap';
import { colours } from './theme';

export type { StyleProp, TextStyle, ViewStyle } from 'react-native';
export {
  Animated,
  AppState,
  Easing,
  FlatList,
  Keyboard,
  KeyboardAvoidingView,
  Modal,
  StyleSheet,
  useWindowDimensions,
  Vibration,
} from 'react-native';
export { Alert } from '#/platform/alert';
export { Share } from '#/platform/share';

/** Texts follow the system's font scale up to here. */
export const MAX_FONT_SCALE = 1.1;

/** Whether something around it can be pressed, and says all that stands in it. */
const InPressable = createContext(false);

/** Whether the nearest surface is coloured or dark enough that text on it keeps its own colours. */
const Coloured = createContext(false);

type Spoken = {
  /** An Italian text, spoken in the language in force; a plain `accessibilityLabel` passes as it is. */
  accessibilityMessage?: string;
};

/** The same state in the form that browsers understand too. */
function ariaState({ busy, checked, disabled, expanded, selected }: AccessibilityState = {}) {
  return {
    'aria-busy': busy,
    'aria-checked': checked,
    'aria-disabled': disabled,
    'aria-expanded': expanded,
    'aria-selected': selected,
  };
}

const spoken = (message: string | undefined, label: string | undefined, t: Translate) =>
  message === undefined ? label : t(message);

/** An alert is spoken as it comes, which the phone does only for a live region. */
const liveRegion = ({ accessibilityLiveRegion: told, accessibilityRole }: AccessibilityProps) =>
  told ?? (accessibilityRole === 'alert' ? 'polite' : undefined);

/** The phone goes on saying a value that is given no more, unless an empty one takes its place. */
function spokenValue({ accessibilityValue: value }: AccessibilityProps) {
  return value?.now === undefined ? { ...value, text: value?.text ?? '' } : value;
}

/**
 * Where a screen reader doesn't stop: at a picture in something that can be pressed, and at a block that only has a
 * name, which its heading says as well.
 */
function passedOver(props: AccessibilityProps, isInPressable: boolean): AccessibilityProps | undefined {
  if (props.accessible) return isInPressable ? { accessible: false } : undefined;
  const isMore = props.accessibilityRole || props.accessibilityValue || liveRegion(props);
  return props.accessibilityLabel && !isMore ? { importantForAccessibility: 'no' } : undefined;
}

/** What a screen reader needs to know of a part of the screen, beside its name. */
function spokenParts(props: AccessibilityProps) {
  const accessibilityLiveRegion = liveRegion(props);
  return {
    ...(accessibilityLiveRegion && { accessibilityLiveRegion }),
    ...('accessibilityValue' in props && { accessibilityValue: spokenValue(props) }),
    // On the phone a view that only holds others doesn't exist, and says nothing.
    ...((accessibilityLiveRegion || props.accessibilityLabel || props.accessibilityRole) && {
      collapsable: false,
    }),
  };
}

type SurfaceStyle = ViewStyle | ((state: PressableStateCallbackType) => ViewStyle);
type SurfaceProps = {
  style?: unknown;
  contentContainerStyle?: unknown;
  accessibilityLabel?: string;
  accessibilityState?: AccessibilityState;
};

/** A platform component that can have a ground: under the light theme it converts its style. */
function surface<P extends object>(Platform: ComponentType<P>, isView = false) {
  function NativeSurface({ accessibilityMessage, ...props }: P & Spoken) {
    const { scheme, t } = useAppPreferences();
    const inherited = useContext(Coloured);
    const isInPressable = useContext(InPressable);
    const { style, contentContainerStyle, accessibilityLabel, accessibilityState } = props as SurfaceProps;
    const label = spoken(accessibilityMessage, accessibilityLabel, t);
    const converted: SurfaceProps = {
      ...ariaState(accessibilityState),
      ...spokenParts({ ...props, accessibilityLabel: label }),
      ...(isView && passedOver({ ...props, accessibilityLabel: label }, isInPressable)),
      accessibilityLabel: label,
    };
    let coloured = inherited;
    if (scheme === 'light') {
      const resting = typeof style === 'function' ? style({ pressed: false }) : style;
      coloured = coloredSurface(StyleSheet.flatten(resting)?.backgroundColor, inherited);
      converted.style =
        typeof style === 'function'
          ? (state: PressableStateCallbackType) => lightStyle(StyleSheet.flatten(style(state)), coloured)
          : lightStyle(StyleSheet.flatten(style as SurfaceStyle), coloured);
      if (contentContainerStyle) {
        converted.contentContainerStyle = lightStyle(
          StyleSheet.flatten(contentContainerStyle as ViewStyle),
          coloured,
        );
      }
    }
    return (
      <Coloured value={coloured}>
        <Platform {...(props as unknown as P)} {...converted} />
      </Coloured>
    );
  }
  return NativeSurface;
}

export const View = surface<ComponentPropsWithRef<typeof PlatformView>>(PlatformView, true);
const PlainPressable = surface<ComponentPropsWithRef<typeof PlatformPressable>>(PlatformPressable);
const PlainScrollView = surface<ComponentPropsWithRef<typeof PlatformScrollView>>(PlatformScrollView);
export const SafeAreaView = surface<ComponentPropsWithRef<typeof PlatformSafeAreaView>>(PlatformSafeAreaView);

type Scroller = ComponentRef<typeof PlatformScrollView>;

/** What the nearest part of a page scrolls in. */
export const ScrolledIn = createContext<RefObject<Scroller | null> | null>(null);

export function ScrollView({ ref, ...props }: ComponentProps<typeof PlainScrollView>) {
  const scroller = useRef<Scroller>(null);
  useImperativeHandle(ref, () => scroller.current as Scroller, []);
  return (
    <ScrolledIn value={scroller}>
      <PlainScrollView {...props} ref={scroller} />
    </ScrolledIn>
  );
}

/**
 * Something to press. It fades a little under the finger, since Android shows nothing by itself; a style given
 * as a function draws its own answer, or none. A control that shows another name does something else, and one that
 * does without needs a `key` for it.
 */
export function Pressable({ style, onPress, ...props }: ComponentProps<typeof PlainPressable>) {
  const name = props.accessibilityMessage ?? props.accessibilityLabel;
  const meant = useMeantPresses(onPress, name, props.accessibilityState, !!props.disabled);
  const drawn = typeof style === 'function' || !onPress ? style : fadingUnderFinger(style);
  return (
    <InPressable value={props.accessible !== false}>
      <PlainPressable {...props} onPress={meant} style={drawn} />
    </InPressable>
  );
}

export function Image({ accessible, ...props }: ComponentPropsWithRef<typeof PlatformImage>) {
  const isInPressable = useContext(InPressable);
  return <PlatformImage {...props} accessible={accessible && !isInPressable} />;
}

const fadingUnderFinger =
  (style: StyleProp<ViewStyle>) =>
  ({ pressed }: PressableStateCallbackType) =>
    pressed ? [style, styles.pressed] : style;

/** A colour as it shows on the surface under it, in the theme in force. */
export function useNativeForeground(colour: string): string {
  const { scheme } = useAppPreferences();
  const coloured = useContext(Coloured);
  return scheme === 'light' ? lightForeground(colour, coloured) : colour;
}

/** Translates a text whole, or else without the blanks around it, which stay. */
export function translateFixedPhrase(text: string, t: Translate): string {
  const whole = t(text);
  if (whole !== text) return whole;
  const bare = text.trim();
  if (bare === '' || bare === text) return text;
  const phrase = t(bare);
  return phrase === bare ? text : text.replace(bare, () => phrase);
}

function translated(children: ReactNode, t: Translate): ReactNode {
  if (typeof children === 'string') return translateFixedPhrase(children, t);
  if (!Array.isArray(children)) return children;
  return Children.map(children, (child) =>
    typeof child === 'string' ? translateFixedPhrase(child, t) : child,
  );
}

// 0 would lift the platform's cap altogether.
const fontScale = (asked: number | null | undefined) => Math.min(asked || MAX_FONT_SCALE, MAX_FONT_SCALE);

const platformFontSize = 14;

/** Whether a text stands within another one, whose size it takes. */
const WithinText = createContext(false);

type Letters = Pick<ComponentProps<typeof PlatformText>, 'allowFontScaling' | 'maxFontSizeMultiplier'>;

/**
 * The platform's cap holds back only the letters: their lines' height and the room between them would follow the
 * phone's whole scale. So on a phone with letters of another size all three are given as they are to show.
 */
function useLetters<Style>({ allowFontScaling, maxFontSizeMultiplier }: Letters, style: Style) {
  const { letterScale } = useAppPreferences();
  const cap = fontScale(maxFontSizeMultiplier);
  if (letterScale === 1 || allowFontScaling === false) return { maxFontSizeMultiplier: cap, style };
  const scale = Math.min(letterScale, cap);
  const {
    fontSize = use(WithinText) ? undefined : platformFontSize,
    lineHeight,
    letterSpacing,
  } = StyleSheet.flatten(style as TextStyle) ?? {};
  const sizes = Object.entries({ fontSize, lineHeight, letterSpacing }).flatMap(([name, size]) =>
    size === undefined ? [] : [[name, size * scale]],
  );
  return { allowFontScaling: false, maxFontSizeMultiplier: cap, style: [style, Object.fromEntries(sizes)] };
}

function useTextStyle(style: unknown) {
  const { scheme } = useAppPreferences();
  const inherited = useContext(Coloured);
  if (scheme === 'dark') return { coloured: inherited, converted: style as TextStyle };
  const merged = StyleSheet.flatten(style as TextStyle);
  const coloured = coloredSurface(merged?.backgroundColor, inherited);
  return { coloured, converted: lightStyle(merged, coloured) };
}

export type TextProps = ComponentPropsWithRef<typeof PlatformText> &
  Spoken & {
    /** An Italian text, shown in the language in force in place of the children. */
    message?: string;
    /** What stands in the places that the message keeps in braces. */
    values?: Parameters<typeof filled>[1];
  };

export function Text({ message, values = {}, accessibilityMessage, children, style, ...props }: TextProps) {
  const { scheme, t, letterScale } = useAppPreferences();
  const { coloured, converted } = useTextStyle(style);
  const letters = useLetters(
    props,
    scheme === 'light' ? [coloured && styles.onColour, converted] : converted,
  );
  const Drawn = props.adjustsFontSizeToFit ? FittingText : PlatformText;
  const text = (
    <Drawn
      {...props}
      {...letters}
      accessibilityLabel={spoken(accessibilityMessage, props.accessibilityLabel, t)}
      accessibilityLiveRegion={liveRegion(props)}
    >
      {/* A label that the service left out is null, whatever its type says. */}
      {typeof message === 'string' ? worded(t, message, values) : translated(children, t)}
    </Drawn>
  );
  return letterScale === 1 ? text : <WithinText value>{text}</WithinText>;
}

Text.displayName = 'NativeText';

export type TextInputProps = ComponentPropsWithRef<typeof PlatformTextInput> &
  Spoken & {
    /** An Italian placeholder, shown in the language in force; a plain `placeholder` passes as it is. */
    placeholderMessage?: string;
  };

export function TextInput({
  placeholderMessage,
  accessibilityMessage,
  placeholderTextColor = '#929aa7',
  style,
  onChangeText,
  ...props
}: TextInputProps) {
  const { scheme, t } = useAppPreferences();
  function change(text: string) {
    noteTyping();
    onChangeText?.(text);
  }
  const { coloured, converted } = useTextStyle(style);
  const letters = useLetters(props, converted);
  return (
    <PlatformTextInput
      {...props}
      {...letters}
      accessibilityLabel={spoken(accessibilityMessage, props.accessibilityLabel, t)}
      onChangeText={change}
      placeholder={placeholderMessage === undefined ? props.placeholder : t(placeholderMessage)}
      placeholderTextColor={
        scheme === 'light' ? lightForeground(placeholderTextColor, coloured) : placeholderTextColor
      }
    />
  );
}

TextInput.displayName = 'NativeTextInput';

export function ActivityIndicator({
  accessibilityMessage,
  color = colours.accentText,
  ...props
}: ComponentPropsWithRef<typeof PlatformActivityIndicator> & Spoken) {
  const { scheme, t } = useAppPreferences();
  const coloured = useContext(Coloured);
  return (
    <PlatformActivityIndicator
      {...props}
      accessibilityLabel={spoken(accessibilityMessage, props.accessibilityLabel, t)}
      color={scheme === 'light' ? lightForeground(color, coloured) : color}
    />
  );
}

const styles = StyleSheet.create({ onColour: { color: '#fff' }, pressed: { opacity: 0.75 } });
