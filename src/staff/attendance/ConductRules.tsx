import { Button } from '#/ui/Button';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { SupervisionButton, supervisionStyle } from '../supervision/SupervisionLook';
import { Line } from './Line';
import type { TimeClockView } from './useTimeClock';

/** The store's conduct rules, to be read and accepted. */
export function ConductRules({ view }: { view: TimeClockView }) {
  const document = view.clock?.state.document;
  return (
    <View style={supervisionStyle.card}>
      <Text accessibilityRole="header" message="Regole di condotta" style={supervisionStyle.heading} />
      {document ? (
        <>
          <Line label="Versione" value={`${document.version} · ${document.language}`} />
          <ScrollView nestedScrollEnabled style={styles.body}>
            <Written selectable style={supervisionStyle.text}>
              {document.body}
            </Written>
          </ScrollView>
          <Line label="Impronta del documento" selectable value={document.digest} />
          {view.can('acceptRules') ? <Button message="Ho letto e accetto" onPress={view.accept} /> : null}
        </>
      ) : (
        <Text
          message="Nessun documento di condotta disponibile per una nuova accettazione."
          style={supervisionStyle.warning}
        />
      )}
      {view.mustAccept ? null : (
        <SupervisionButton label="Torna al timbro" onPress={() => view.showRules(false)} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ body: { flexGrow: 0, maxHeight: 360 } });
