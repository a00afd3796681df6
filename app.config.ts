import { execFileSync } from 'node:child_process';
import { relative } from 'node:path';
import type { ExpoConfig } from 'expo/config';

const dark = '#0b0f17';
const scheme = 'zarorevo';
const applicationId = environment('ZEFO_ANDROID_PACKAGE', 'eu.zefo.app');
const inviteOrigin = environment('ZEFO_INVITE_ORIGIN');

function environment(name: string, otherwise = ''): string {
  return process.env[name]?.trim() || otherwise;
}

function sourceCommit(): string {
  try {
    return execFileSync('git', ['rev-parse', 'HEAD'], { encoding: 'utf8', stdio: 'pipe' }).trim();
  } catch {
    return '';
  }
}

/** Where the app is called from outside: the return from payment, and invitations. */
function openedLinks(): NonNullable<ExpoConfig['android']>['intentFilters'] {
  // Each host by its name: the bare scheme would catch the sign-in's return as well.
  const own = [
    { scheme, host: 'orders' },
    { scheme, host: 'referral' },
  ];
  const category = ['BROWSABLE', 'DEFAULT'];
  const filters = [{ action: 'VIEW', data: own, category }];
  if (!URL.canParse(inviteOrigin)) return filters;
  const invitations = ['/accedi', '/ref', '/Ref', '/register', '/Register'].map((path) => ({
    scheme: 'https',
    host: new URL(inviteOrigin).hostname,
    path,
  }));
  return [...filters, { action: 'VIEW', autoVerify: true, data: invitations, category }];
}

function updates(): Pick<ExpoConfig, 'updates' | 'runtimeVersion'> {
  const url = environment('ZEFO_UPDATES_URL');
  if (!url) return { updates: { enabled: false } };
  const channel = environment('ZEFO_UPDATES_CHANNEL', 'production');
  const runtimeVersion = environment('ZEFO_RUNTIME_VERSION');
  const certificate = environment('ZEFO_UPDATES_CERTIFICATE');
  return {
    updates: {
      enabled: true,
      url,
      requestHeaders: { 'expo-channel-name': channel },
      // With it the app takes only updates that were signed by its key.
      ...(certificate && {
        codeSigningCertificate: relative(process.cwd(), certificate),
        codeSigningMetadata: { keyid: 'main', alg: 'rsa-v1_5-sha256' },
      }),
    },
    runtimeVersion: runtimeVersion || { policy: 'fingerprint' },
  };
}

const config: ExpoConfig = {
  name: 'ZEFO',
  slug: 'zefo',
  version: '1.0.0',
  platforms: ['android', 'web'],
  orientation: 'portrait',
  primaryColor: '#e11d48',
  backgroundColor: dark,
  icon: './assets/icon.png',
  ...updates(),
  android: {
    package: applicationId,
    versionCode: Number(environment('ZEFO_VERSION_CODE', '1')),
    // What the app keeps on a phone, credentials and commands under way, means nothing on another one.
    allowBackup: false,
    adaptiveIcon: {
      foregroundImage: './assets/adaptive-foreground.png',
      monochromeImage: './assets/adaptive-monochrome.png',
      backgroundColor: dark,
    },
    googleServicesFile: environment('ZEFO_GOOGLE_SERVICES_FILE') || undefined,
    intentFilters: openedLinks(),
    permissions: ['android.permission.VIBRATE'],
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW'],
  },
  web: {
    bundler: 'metro',
    output: 'single',
    lang: 'it',
    favicon: './assets/favicon.png',
    backgroundColor: dark,
  },
  experiments: { reactCompiler: true },
  plugins: [
    './plugins/lateIntents',
    './plugins/bandTheme',
    './plugins/recentsCover',
    './plugins/noTransfer',
    [
      'expo-splash-screen',
      {
        image: './assets/splash.png',
        imageWidth: 200,
        backgroundColor: dark,
        dark: { backgroundColor: dark },
      },
    ],
    [
      'expo-camera',
      {
        cameraPermission: 'ZEFO usa la fotocamera per leggere i codici QR e scattare foto.',
        recordAudioAndroid: false,
      },
    ],
    [
      'expo-image-picker',
      {
        photosPermission: 'ZEFO apre le tue foto per farti scegliere quelle da inviare.',
        cameraPermission: 'ZEFO usa la fotocamera per leggere i codici QR e scattare foto.',
      },
    ],
    [
      'expo-audio',
      {
        microphonePermission: 'ZEFO usa il microfono per registrare i tuoi messaggi vocali.',
        enableBackgroundPlayback: false,
      },
    ],
    [
      'expo-location',
      {
        locationWhenInUsePermission:
          'ZEFO usa la tua posizione per mostrarti i punti vendita vicini e le consegne.',
        locationAlwaysAndWhenInUsePermission:
          'Mentre sei online come driver, ZEFO condivide la tua posizione con il punto vendita anche in background.',
        motionUsagePermission: false,
        isAndroidBackgroundLocationEnabled: true,
        isAndroidForegroundServiceEnabled: true,
      },
    ],
    [
      'expo-notifications',
      {
        icon: './assets/notification.png',
        color: '#e91b4c',
        defaultChannel: 'zefo-notifications',
        // The one sound that a push's channel names; the app's other sounds play from its own files.
        sounds: ['./assets/sounds/cha_ching.wav'],
      },
    ],
    ['expo-secure-store', { configureAndroidBackup: false, faceIDPermission: false }],
    // Without a provider the sign-in stays off, but the native project must still build.
    [
      'react-native-auth0',
      { domain: environment('ZEFO_PROVIDER_HOST', 'accesso.invalid'), customScheme: scheme },
    ],
  ],
  extra: {
    zefo: {
      apiOrigin: environment('ZEFO_API_ORIGIN'),
      providerHost: environment('ZEFO_PROVIDER_HOST'),
      clientId: environment('ZEFO_CLIENT_ID'),
      barredClientId: environment('ZEFO_BARRED_CLIENT_ID'),
      audience: environment('ZEFO_AUDIENCE', 'urn:zefo:staging:member'),
      enrollment: environment('ZEFO_ENROLLMENT', 'true'),
      transfer: environment('ZEFO_TRANSFER', 'false'),
      commit: environment('ZEFO_COMMIT') || sourceCommit(),
      website: environment('ZEFO_WEBSITE'),
      facebook: environment('ZEFO_FACEBOOK'),
      instagram: environment('ZEFO_INSTAGRAM'),
      inviteOrigin,
      checkoutHost: environment('ZEFO_CHECKOUT_HOST'),
      routing: environment('ZEFO_ROUTING_URL'),
      companyName: environment('ZEFO_COMPANY_NAME'),
      companyAddress: environment('ZEFO_COMPANY_ADDRESS'),
      companyVat: environment('ZEFO_COMPANY_VAT'),
      companyEmail: environment('ZEFO_COMPANY_EMAIL'),
      companyPhone: environment('ZEFO_COMPANY_PHONE'),
      privacyEmail: environment('ZEFO_PRIVACY_EMAIL'),
    },
  },
};

export default config;
