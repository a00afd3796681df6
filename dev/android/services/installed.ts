import { SharedObject } from '../expo';

/** Plays films and sounds that nobody here sees or hears. */
class Player extends SharedObject {
  play() {}
  pause() {}
  seekTo = async () => {};
}

/** What the installed package brings along: its settings, players, and no updates over the air. */
export const installedModules = (manifest: string) => ({
  ExponentConstants: { executionEnvironment: 'bare', manifest },
  ExpoUpdates: { isEnabled: false, initialContext: {} },
  ExpoCrypto: { randomUUID: () => crypto.randomUUID() },
  ExpoCryptoAES: { EncryptionKey: SharedObject, SealedData: SharedObject },
  ExpoAudio: { AudioPlayer: Player, AudioRecorder: SharedObject, setAudioModeAsync: async () => {} },
  ExpoVideo: { VideoPlayer: Player, VideoThumbnail: SharedObject },
});
