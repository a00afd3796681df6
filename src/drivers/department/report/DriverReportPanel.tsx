import { useState } from 'react';
import { Chip } from '#/ui/Chip';
import { ContentPage } from '#/ui/ContentPage';
import { StyleSheet, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { SectionHead } from '#/ui/SectionHead';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, space } from '#/ui/theme';
import type { DriverConsoleScope } from '../../storeDrivers';
import type { ReportChoice } from './driverReport';
import { ReportData } from './ReportData';
import { smallChips } from './reportLook';

type Props = DriverConsoleScope & { onClose(): void };

/** How many deliveries a store's drivers made, and how far they drove. */
export function DriverReportPanel(props: Props) {
  const { origin, actorId, merchantId } = props;
  return <Report key={JSON.stringify([origin, actorId, merchantId])} {...props} />;
}

function Report({ onClose, ...scope }: Props) {
  const [choice, setChoice] = useState<ReportChoice>({
    source: 'zefo_native',
    period: 'day',
    granularity: 'day',
  });
  const choose = (changes: Partial<ReportChoice>) => setChoice({ ...choice, ...changes });
  useNativeBack(true, onClose, backLevel.page);
  return (
    <ContentPage>
      <SectionHead onBack={onClose} title="Report Km e Consegne">
        <ShellIcon color={colours.brand} name="Navigation" />
      </SectionHead>
      <View style={styles.chips}>
        {periods.map(({ is, message }) => (
          <Chip
            key={is}
            message={message}
            onPress={() => choose({ period: is })}
            selected={is === choice.period}
          />
        ))}
      </View>
      <View style={styles.chips}>
        {sources.map(({ is, message }) => (
          <Chip
            key={is}
            look={smallChips}
            message={message}
            onPress={() => choose({ source: is })}
            selected={is === choice.source}
          />
        ))}
      </View>
      <ReportData
        choice={choice}
        key={Object.values(choice).join(' ')}
        onGranularity={(granularity) => choose({ granularity })}
        scope={scope}
      />
    </ContentPage>
  );
}

const periods = [
  { is: 'day', message: 'Oggi' },
  { is: 'week', message: 'Settimana' },
  { is: 'month', message: 'Mese' },
  { is: 'year', message: 'Anno' },
  { is: 'all', message: 'Sempre' },
] as const;

const sources = [
  { is: 'zefo_native', message: 'ZEFO' },
  { is: 'imported', message: 'Nubix importato' },
] as const;

const styles = StyleSheet.create({ chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s } });
