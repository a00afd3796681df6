import { registerRootComponent } from 'expo';
import type { ComponentType } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { AppPreferencesProvider } from '#/ui/AppPreferences';

/**
 * Single components that a test or a person wants to see apart from the app: "/app?example=NAME" shows one.
 * Each stands in a file of its own in `examples/` and is loaded only when asked for.
 */
const examples: Record<string, () => ComponentType> = {
  avatars: () => require('./examples/avatars').AvatarsExample,
  driverSelf: () => require('./examples/drivers').DriverSelfExample,
  fullMap: () => require('./examples/map').FullMap,
  kit: () => require('./examples/kit').KitExample,
  longThread: () => require('./examples/thread').LongThreadExample,
  maps: () => require('./examples/map').Maps,
  qr: () => require('./examples/qr').QrExample,
  shifts: () => require('./examples/shifts').ShiftsExample,
  storeChat: () => require('./examples/drivers').StoreChatExample,
  thread: () => require('./examples/thread').ThreadExample,
};

export function showExample(name: string): void {
  const Example = examples[name]?.();
  if (!Example) throw new Error(`There is no example called ${name}.`);
  registerRootComponent(() => (
    <AppPreferencesProvider>
      <SafeAreaProvider>
        <Example />
      </SafeAreaProvider>
    </AppPreferencesProvider>
  ));
}
