import type {
  ForegroundPresentation,
  NotificationChannel,
  NotificationPermission,
  PushData,
} from './notifications';
import { showBanner } from './pageBanner';
import { ownPlace } from './pageStorage';
import { createSound } from './sounds';

/**
 * The preview's phone: the circuit hands it its pushes at the page's own address, and the page shows
 * them as the system would. The permission stands in the browser's storage, where it can be changed.
 */
type Push = { title: string; body: string; channel: string; data: PushData };

const permissionPlace = () => ownPlace('notifications');
const tokenPlace = () => ownPlace('push-token');

const channels = new Map<string, NotificationChannel>();
const receivers = new Set<(data: PushData) => void>();
const tapListeners = new Set<(data: PushData) => void>();
let present: (data: PushData) => ForegroundPresentation = () => ({ banner: false, sound: false });
let lastTapped: PushData | null = null;
let reachable = false;

export function setForegroundPresentation(decide: typeof present): void {
  present = decide;
}

export async function saveNotificationChannel(channel: NotificationChannel): Promise<void> {
  channels.set(channel.id, channel);
}

export async function notificationPermission(): Promise<NotificationPermission> {
  const status = localStorage.getItem(permissionPlace()) ?? 'undetermined';
  return { granted: status === 'granted', canAskAgain: status === 'undetermined', status };
}

export async function askForNotifications(): Promise<NotificationPermission> {
  const { canAskAgain } = await notificationPermission();
  if (canAskAgain) localStorage.setItem(permissionPlace(), 'granted');
  return notificationPermission();
}

export async function devicePushToken(): Promise<string> {
  const token = localStorage.getItem(tokenPlace()) ?? crypto.randomUUID();
  localStorage.setItem(tokenPlace(), token);
  if (!reachable) void listen(token);
  return token;
}

export function onDevicePushToken(_changed: () => void): () => void {
  return () => {};
}

export function onPushReceived(received: (data: PushData) => void): () => void {
  receivers.add(received);
  return () => receivers.delete(received);
}

export function onPushTapped(tapped: (data: PushData) => void): () => void {
  tapListeners.add(tapped);
  return () => tapListeners.delete(tapped);
}

export async function lastTappedPush(): Promise<PushData | null> {
  return lastTapped;
}

export async function forgetLastTappedPush(): Promise<void> {
  lastTapped = null;
}

export async function dismissNotifications(): Promise<void> {
  for (const banner of document.querySelectorAll('[data-banner]')) banner.remove();
}

/** The circuit keeps each request open until there is a push, or for some seconds. */
async function listen(token: string) {
  reachable = true;
  for (;;) {
    try {
      const reply = await fetch(`/circuit/phone?token=${token}`);
      if (!reply.ok) throw new Error('The circuit knows no phones.');
      const { pushes } = (await reply.json()) as { pushes: Push[] };
      pushes.forEach(arrive);
    } catch {
      await new Promise((resolve) => setTimeout(resolve, 5000));
    }
  }
}

function arrive({ title, body, channel, data }: Push) {
  const { banner, sound } = present(data);
  for (const received of [...receivers]) received(data);
  if (banner) showBanner(title, body, () => tap(data));
  if (!sound) return;
  const { sound: file = 'default', vibration = [0] } = channels.get(channel) ?? {};
  if (file) ring(file);
  if (vibration.length > 1) navigator.vibrate?.(vibration.slice(1));
}

function tap(data: PushData) {
  lastTapped = data;
  for (const tapped of [...tapListeners]) tapped(data);
}

const cashRegister: number = require('../../assets/sounds/cha_ching.wav');

function ring(file: string) {
  if (file === 'cha_ching.wav') return createSound(cashRegister).play();
  const audio = new AudioContext();
  const tone = audio.createOscillator();
  const volume = audio.createGain();
  tone.frequency.value = 880;
  volume.gain.setValueAtTime(0.2, audio.currentTime);
  volume.gain.exponentialRampToValueAtTime(0.001, audio.currentTime + 0.35);
  tone.connect(volume).connect(audio.destination);
  tone.onended = () => void audio.close();
  tone.start();
  tone.stop(audio.currentTime + 0.35);
}
