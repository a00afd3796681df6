import type { Any, Run } from './run';

type Dialog = { options: Record<string, string>; answer(action: string, button: number): void };

/** How a run of the app begins. */
export type Start = {
  /** The link that opened it. */
  link?: string;
  /** Nobody looks: the system wants a task of the app. */
  isHidden?: boolean;
};

type Surroundings = Start & {
  /** Modules of libraries that stand on React Native's own way to make them. */
  libraries: Record<string, object>;
  /** Hears of the error that ends the app. */
  crashed(message: string): void;
};

const dialogKeys = { buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 };

/** They do as they are told, and nobody here sees or hears it. */
const quiet = [
  ...['BlobModule', 'DeviceEventManager', 'FileReaderModule', 'ImageLoader', 'NativeAnimatedModule'],
  ...['NativeReactNativeFeatureFlagsCxx', 'SoundManager', 'SourceCode', 'StatusBarManager', 'ToastAndroid'],
  ...['UIManager', 'Vibration'],
];

/** React Native's own modules on Android. */
export function installReactNative(run: Run, { link, isHidden, libraries, crashed }: Surroundings) {
  const callable: Record<string, () => Any> = {};
  let state = isHidden ? 'background' : 'active';
  let isDrawn = false;
  let dialog: Dialog | undefined;
  let opened: string | undefined;

  const emit = (event: string, body?: unknown) =>
    run.enter(() => callable.RCTDeviceEventEmitter?.().emit(event, body));

  /** Brings the app to the screen, or puts it behind another window. */
  function setActive(isActive: boolean) {
    state = isActive ? 'active' : 'background';
    run.rest(!isActive);
    emit('appStateDidChange', { app_state: state });
  }

  const size = { width: 1080, height: 1920, scale: 3, fontScale: 1 };
  const measure = (_node: unknown, tell: (...place: number[]) => void) => tell(0, 0, 360, 100, 0, 0);
  const constants: Record<string, object> = {
    AppState: { initialAppState: state },
    DeviceInfo: { Dimensions: { windowPhysicalPixels: size, screenPhysicalPixels: size } },
    DialogManagerAndroid: { buttonClicked: 'buttonClicked', ...dialogKeys },
    PlatformConstants: { Version: 35, reactNativeVersion: { major: 0, minor: 86, patch: 0 } },
    RNCSafeAreaContext: {
      initialWindowMetrics: {
        frame: { x: 0, y: 0, width: 360, height: 640 },
        insets: { top: 24, right: 0, bottom: 48, left: 0 },
      },
    },
  };
  const modules: Record<string, object> = {
    ...libraries,
    Appearance: { getColorScheme: () => 'dark' },
    AppState: { getCurrentAppState: (tell: (now: object) => void) => tell({ app_state: state }) },
    DialogManagerAndroid: {
      showAlert(options: Dialog['options'], _fail: unknown, answer: Dialog['answer']) {
        dialog = { options, answer };
      },
    },
    ExceptionsManager: {
      reportException: ({ isFatal, message }: Any) => isFatal && crashed(message),
    },
    IntentAndroid: {
      getInitialURL: async () => link ?? null,
      async openURL(address: string) {
        opened = address;
        setActive(false);
      },
    },
    NativeDOMCxx: { measure, measureInWindow: measure },
    NativeMicrotasksCxx: { queueMicrotask: (work: () => void) => queueMicrotask(() => run.enter(work)) },
  };

  function moduleOf(name: string) {
    if (!(name in modules || name in constants || quiet.includes(name))) return null;
    const own: Any = { getConstants: () => constants[name] ?? {}, ...modules[name] };
    return new Proxy(own, { get: (_, key) => (own[key] ? run.native(own[key]) : () => undefined) });
  }

  Object.assign(run.world, {
    RN$Bridgeless: true,
    RN$registerCallableModule(name: string, make: () => Any) {
      callable[name] = make;
    },
    __turboModuleProxy: moduleOf,
    nativeModuleProxy: {},
  });

  return {
    emit,
    setActive,
    isActive: () => state === 'active',
    opened: () => opened,
    /** Puts the app's views on the screen, which a run for a task alone has none of. */
    draw() {
      if (isDrawn) return;
      isDrawn = true;
      run.enter(() => callable.AppRegistry?.().runApplication('main', { rootTag: 1, fabric: true }));
    },
    /** What stands over the app's own views. */
    texts: () => (dialog ? [`${dialog.options.title} ${dialog.options.message}`] : []),
    /** A button of the dialog that is open, by what matches its name. */
    button(matches: (text: string) => boolean) {
      const shown = dialog;
      const found = Object.entries(dialogKeys).find(([key]) => matches(shown?.options[key] ?? ''));
      if (!shown || !found) return undefined;
      return () => {
        dialog = undefined;
        run.enter(() => shown.answer('buttonClicked', found[1]));
      };
    },
  };
}
