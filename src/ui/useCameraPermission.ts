import { useEffect, useEffectEvent, useState } from 'react';
import { askForCamera, cameraPermission } from '#/platform/camera';
import type { PermissionAnswer } from '#/platform/location';
import { openPhoneSettings } from '#/platform/phoneSettings';

/** Undefined until the system has answered. Whoever comes back from the settings may have changed it. */
export function useCameraPermission(inForeground: boolean) {
  const [permission, setPermission] = useState<PermissionAnswer>();
  const read = useEffectEvent(async () => {
    setPermission(await cameraPermission().catch(() => ({ granted: false, canAskAgain: true })));
  });
  useEffect(() => {
    if (inForeground) void read();
  }, [inForeground]);

  /** Asks for the permission, or shows the settings where the system asks no more. */
  async function permit() {
    if (permission?.canAskAgain) setPermission(await askForCamera());
    else await openPhoneSettings();
  }

  return { permission, permit };
}
