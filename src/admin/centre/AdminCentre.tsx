import { useEffect, useEffectEvent } from 'react';
import { useReading } from '#/core/screen/useReading';
import { StyleSheet, useWindowDimensions, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { usePageTop } from '#/ui/pageTop';
import { SectionBoundary } from '#/ui/SectionBoundary';
import { space } from '#/ui/theme';
import { AdminSectionNav } from './AdminSectionNav';
import { AdminToolPanel, type ToolView } from './AdminToolPanel';
import { CentreHead } from './CentreHead';
import { Figures } from './Figures';
import { adminBadges, readOverview } from './overview';
import { useCentre } from './useCentre';

type Props = ToolView['account'] & { onClose(): void };

/** One tool at a time, under the ways to all of them. */
export function AdminCentre({ origin, getToken, onClose }: Props) {
  const centre = useCentre();
  const { area, tool, openings } = centre.place;
  const overview = useReading({
    about: [origin, getToken],
    read: (signal) => readOverview(origin, getToken, signal),
    onReturn: 60_000,
  });
  const top = usePageTop(openings);
  // Whoever comes back from a tool has dealt with some of it.
  const refresh = useEffectEvent(() => {
    if (openings > 0 && centre.isAtStart) void overview.refresh();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each opening counts
  useEffect(() => refresh(), [openings]);
  const { height } = useWindowDimensions();
  useNativeBack(true, () => (centre.isAtStart ? onClose() : centre.toStart()), backLevel.tool);

  return (
    <>
      <View ref={centre.isAtStart ? top : undefined}>
        <CentreHead onClose={onClose} overview={overview} tool={tool} />
      </View>
      <Figures overview={overview.value} />
      <AdminSectionNav
        activeId={tool.id}
        area={area}
        badges={adminBadges(overview.value)}
        onArea={centre.chooseArea}
        onPlayerSearch={centre.searchMembers}
        onPvSearch={centre.searchStores}
        onSelect={centre.open}
      />
      {/* High enough to come to the top before there is anything in it. */}
      <View
        ref={centre.isAtStart ? undefined : top}
        style={[styles.tool, !centre.isAtStart && { minHeight: height * 0.85 }]}
      >
        <SectionBoundary key={tool.id} label={tool.title} onClose={centre.toStart}>
          <AdminToolPanel account={{ origin, getToken }} centre={centre} overview={overview} />
        </SectionBoundary>
      </View>
    </>
  );
}

const styles = StyleSheet.create({ tool: { gap: space.m } });
