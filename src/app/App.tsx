import { useEffect } from 'react';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { isConfigured, settings } from '#/core/settings';
import { IdentityProvider } from '#/platform/identity';
import { AppPreferencesProvider } from '#/ui/AppPreferences';
import { NativeBackProvider } from '#/ui/NativeBack';
import { FreshInstallUpdate } from './FreshInstallUpdate';
import { DrawingErrorRecorder, showLastFatalError } from './fatalError';
import { ConnectedShell } from './session/ConnectedShell';
import { Shell } from './shell/Shell';

export function App() {
  useEffect(() => void showLastFatalError(), []);
  return (
    <DrawingErrorRecorder>
      <AppPreferencesProvider>
        <NativeBackProvider>
          <SafeAreaProvider initialMetrics={initialWindowMetrics}>
            <FreshInstallUpdate>
              {isConfigured(settings) ? (
                <IdentityProvider clientId={settings.clientId} domain={settings.providerHost}>
                  <ConnectedShell />
                </IdentityProvider>
              ) : (
                <Shell />
              )}
            </FreshInstallUpdate>
          </SafeAreaProvider>
        </NativeBackProvider>
      </AppPreferencesProvider>
    </DrawingErrorRecorder>
  );
}
