/*
 * Joins the camera permission, the picture search and their messages into one state for a scanner.
 * Camera and picture both end in deliver, where the over flag lets the first text through and
 * drops the rest.
 */
import { useEffect, useRef, useState } from 'react';
import { useForeground } from '#/core/screen/useForeground';
import { deletePicture, pickPicture, readQrCodes } from '#/platform/pictures';
import { useCameraPermission } from '../useCameraPermission';

/** One scan: it hands over one text at most, from the camera or from a picture, whichever comes first. */
export function useQrScan(onScan: (text: string) => void) {
  const inForeground = useForeground();
  const { permission, permit } = useCameraPermission(inForeground);
  const [message, setMessage] = useState('');
  const [reading, setReading] = useState(false);
  // A ref changes at once, while state would wait for a render and let a second text from the
  // camera slip through.
  const over = useRef(false);

  useEffect(() => {
    // Set again on each mount, because React's strict mode runs the cleanup once and then the
    // effect anew.
    over.current = false;
    return () => {
      over.current = true;
    };
  }, []);

  function deliver(text: string) {
    if (over.current) return;
    over.current = true;
    onScan(text.trim());
  }

  async function searchPicture() {
    const picture = await pickPicture();
    if (!picture) return;
    setMessage('');
    // The picked picture is deleted whether the reading succeeds or fails.
    const [text = ''] = await readQrCodes(picture.uri).finally(() => deletePicture(picture.uri));
    if (over.current) return;
    if (text.trim() !== '') deliver(text);
    else setMessage('Nessun QR trovato nell’immagine. Scegli uno screenshot con il QR ben visibile.');
  }

  async function readPicture() {
    setReading(true);
    await searchPicture().catch(() =>
      setMessage('Impossibile leggere l’immagine. Riprova con un altro screenshot.'),
    );
    setReading(false);
  }

  return {
    permission,
    message,
    reading,
    inForeground,
    deliver,
    openCamera: () =>
      permit().catch(() =>
        setMessage('Impossibile aprire la fotocamera. Verifica i permessi nelle impostazioni.'),
      ),
    readPicture,
    cameraFailed() {
      setMessage('Fotocamera non disponibile. Chiudi e riprova oppure cerca il cliente.');
    },
  };
}
