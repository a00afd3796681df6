// Tests hear nothing, and the library finds no native player in them.
const player = () => ({
  addListener: () => ({ remove() {} }),
  pause() {},
  play() {},
  remove() {},
  seekTo: async () => {},
});

module.exports = {
  RecordingPresets: { HIGH_QUALITY: {} },
  createAudioPlayer: player,
  setAudioModeAsync: async () => {},
};
