import { useReading } from '#/core/screen/useReading';
import { StyleSheet, View } from '#/ui/kit';
import { useNativeBack } from '#/ui/NativeBack';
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
  });
  const top = usePageTop(openings);
  useNativeBack(true, () => (centre.isAtStart ? onClose() : centre.toStart()), 20);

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
      <View ref={centre.isAtStart ? undefined : top} style={styles.tool}>
        <SectionBoundary key={tool.id} label={tool.title} onClose={centre.toStart}>
          <AdminToolPanel account={{ origin, getToken }} centre={centre} overview={overview} />
        </SectionBoundary>
      </View>
    </>
  );
}

const styles = StyleSheet.create({ tool: { gap: space.m } });
