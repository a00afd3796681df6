import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Device } from '../device';
import { SharedObject } from '../expo';
import type { Files } from './files';

const photo = readFileSync(join(__dirname, '../../circuit/areas/shop/photos/margherita.jpg'));

/** A gallery of one photo, and who makes it smaller: after ImagePickerModule.kt and ImageManipulatorModule.kt. */
export function createPictures({ behind }: Device, { write }: Files) {
  function save() {
    const uri = `file:///cache/${crypto.randomUUID()}.jpg`;
    write(uri, photo);
    return { uri, width: 400, height: 300 };
  }

  class Image extends SharedObject {
    saveAsync = async () => ({ ...save(), base64: photo.toString('base64') });
  }
  class Context extends SharedObject {
    resize() {}
    renderAsync = async () => new Image();
  }

  return {
    ExponentImagePicker: {
      launchImageLibraryAsync: () => behind(async () => ({ canceled: false, assets: [save()] })),
    },
    ExpoImageManipulator: { Context, Image, manipulate: () => new Context() },
    ExpoCamera: {},
  };
}
