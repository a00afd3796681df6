import { onMessage } from '#/core/pushes/onMessage';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readNetworkSection } from '#/member/sections';
import { NativeNetworkMap } from '#/social/map/NativeNetworkMap';
import { SectionCard } from '../SectionCard';

/** Where the member's network lives, as far as its people let others know. */
export function ExpansionMap({ origin, getToken }: { origin: string; getToken: GetToken }) {
  const reading = useReading({
    about: [origin, getToken],
    read: (signal) => readNetworkSection(origin, getToken, 'map', signal),
    onReturn: 0,
    on: onMessage,
    whenSilent: 'tell',
  });
  return (
    <SectionCard reading={reading} title="Mappa di espansione">
      {(section) => <NativeNetworkMap data={section} />}
    </SectionCard>
  );
}
