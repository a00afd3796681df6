import { registerRootComponent } from 'expo';
import type { ComponentType } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { AppPreferencesProvider } from '#/ui/AppPreferences';

/**
 * Single components that a test or a person wants to see apart from the app: "/app?piece=NAME" shows one.
 * Each stands in a file of its own in `pieces/` and is loaded only when asked for.
 */
const pieces: Record<string, () => ComponentType> = {
  avatars: () => require('./pieces/avatars').AvatarsPiece,
  fullMap: () => require('./pieces/map').FullMap,
  kit: () => require('./pieces/kit').KitPiece,
  longThread: () => require('./pieces/thread').LongThreadPiece,
  maps: () => require('./pieces/map').Maps,
  qr: () => require('./pieces/qr').QrPiece,
  thread: () => require('./pieces/thread').ThreadPiece,
};

export function showPiece(name: string): void {
  const Piece = pieces[name]?.();
  if (!Piece) throw new Error(`There is no piece called ${name}.`);
  registerRootComponent(() => (
    <AppPreferencesProvider>
      <SafeAreaProvider>
        <Piece />
      </SafeAreaProvider>
    </AppPreferencesProvider>
  ));
}
