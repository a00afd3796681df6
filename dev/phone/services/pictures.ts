/*
 * Answers picking, taking and editing a picture with the same JPEG from disk. Picking and taking
 * end in launch, which saves a fresh copy under a random cache name and returns it as the only
 * asset; an edited image saves the same way and adds base64.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Device } from '../device';
import { SharedObject } from '../expo';
import type { Files } from './files';
import type { Permissions } from './permissions';

const photo = readFileSync(join(__dirname, '../../circuit/areas/shop/photos/margherita.jpg'));
const size = { width: 400, height: 300 };

/** The camera and the gallery, which know one photo: after ImagePickerModule.kt and ImageManipulatorModule.kt. */
export function createPictures({ behind }: Device, { ask }: Permissions, { write }: Files) {
  function save() {
    const uri = `file:///cache/${crypto.randomUUID()}.jpg`;
    write(uri, photo);
    return { uri, ...size };
  }

  const launch = () => behind(async () => ({ canceled: false, assets: [save()] }));
  const image = Object.assign(new SharedObject(), {
    saveAsync: async () => ({ ...save(), base64: photo.toString('base64') }),
  });
  return {
    ExponentImagePicker: {
      launchImageLibraryAsync: launch,
      launchCameraAsync: async () => (await ask('camera')) && launch(),
    },
    ExpoImageManipulator: {
      ...{ Context: SharedObject, Image: SharedObject },
      // Resizing does nothing and the one image is handed out each time, so the reported size
      // stays 400 by 300.
      manipulate: () => Object.assign(new SharedObject(), { resize() {}, renderAsync: async () => image }),
    },
    ExpoCamera: { requestCameraPermissionsAsync: () => ask('camera') },
  };
}
