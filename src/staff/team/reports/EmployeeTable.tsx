/*
 * Draws a table of attendance figures, one row for each person, that scrolls sideways because its
 * fixed columns can be wider than the screen. The heading row scrolls with the list, which keeps
 * the columns aligned. The people are shown in the order they arrive in, and the medals go by that
 * order, so the caller must have sorted them. An empty list shows a sentence in place of the
 * table.
 */
import { Card, Heading } from '#/ui/Card';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { ShellIcon } from '#/ui/ShellIcon';
import { sideways } from '#/ui/SideRow';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { EmployeeFigures } from './attendanceReport';

/**
 * The order must match that of the cells in Person, as nothing else ties a heading to its figure.
 * The texts also serve as keys, so they must differ.
 */
const headings = [
  'Dipendente',
  'Turni',
  'Presenze',
  'Ritardi',
  'Assenze',
  'Ore',
  'Presenza %',
  'Puntualità',
] as const;

/** How many of the first have a medal. */
const medals = 3;

/** Everybody's figures, those with the most hours first. */
export function EmployeeTable({ people }: { people: EmployeeFigures[] }) {
  // The medal is settled here, from the place in the whole list, because a row is drawn from its
  // item alone.
  const rows = people.map((person, place) => ({ ...person, hasMedal: place < medals }));
  return (
    <Card>
      <View style={styles.title}>
        <ShellIcon color={colours.text} name="Team" />
        <Heading message="Dettaglio per Dipendente" />
      </View>
      {rows.length === 0 ? (
        <Text message="Nessuna persona trovata" style={prose} />
      ) : (
        <ScrollView contentContainerStyle={sideways.content} horizontal style={sideways.edges}>
          <View>
            <View style={styles.row}>
              {headings.map((heading, place) => (
                <Text
                  key={heading}
                  message={heading}
                  numberOfLines={2}
                  style={[styles.cell, styles.columnName, place === 0 && styles.name]}
                />
              ))}
            </View>
            <LongList items={rows} rowHeight={rowHeight}>
              {(row) => <Person key={row.id} {...row} />}
            </LongList>
          </View>
        </ScrollView>
      )}
    </Card>
  );
}

function Person({ hasMedal, name, ...figures }: EmployeeFigures & { hasMedal: boolean }) {
  const { totalShifts, completed, late, absent, totalHours, attendanceRate, avgPunctuality } = figures;
  // The numbers serve only to choose colours and the sign, while the badge shows the figure as it
  // came. From 95 the rate is good, from 80 fair, and below that bad.
  const rate = Number(attendanceRate);
  // Here less is better: up to 5 minutes is good, up to 15 fair. A delay of 7 reads "+7m" in the
  // fair colour; a negative one keeps its own minus sign and counts as good.
  const delay = Number(avgPunctuality);
  return (
    <View style={[styles.row, styles.person]}>
      <Written numberOfLines={1} style={[styles.cell, styles.name]}>
        {hasMedal ? `🏅 ${name}` : name}
      </Written>
      <Text style={styles.cell}>{totalShifts}</Text>
      <Text style={[styles.cell, { color: colours.good }]}>{completed}</Text>
      <Text style={[styles.cell, { color: colours.gold }]}>{late}</Text>
      <Text style={[styles.cell, { color: colours.danger }]}>{absent}</Text>
      <Text style={styles.cell}>{`${totalHours}h`}</Text>
      <Badge colour={rate >= 95 ? good : rate >= 80 ? fair : bad} text={`${attendanceRate}%`} />
      <Badge
        colour={delay <= 5 ? good : delay <= 15 ? fair : bad}
        text={`${delay > 0 ? '+' : ''}${avgPunctuality}m`}
      />
    </View>
  );
}

const good = '#16a34a';
const fair = '#d97706';
const bad = '#dc2626';

/**
 * The outer view takes the full column width and centres the badge, so the coloured shape is only
 * as wide as its text.
 */
function Badge({ colour, text }: { colour: string; text: string }) {
  return (
    <View style={styles.badgeCell}>
      <Text style={[styles.badge, { backgroundColor: colour }]}>{text}</Text>
    </View>
  );
}

/**
 * Both the list and the row style use this height. They have to agree, or the list would reckon
 * with rows of another size than those drawn.
 */
const rowHeight = 46;
/**
 * Shared by plain cells and badge cells to keep the columns in line. With the name column the
 * table is 148 + 7 × 84 = 736 wide.
 */
const columnWidth = 84;

/**
 * Later styles win in a style array, so `name` has to follow `cell` for its width and left
 * alignment to apply.
 */
const styles = StyleSheet.create({
  title: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  row: { alignItems: 'center', flexDirection: 'row', minHeight: rowHeight },
  person: { borderTopColor: colours.line, borderTopWidth: 1 },
  cell: { color: colours.text, fontSize: font.small, textAlign: 'center', width: columnWidth },
  columnName: { color: colours.muted, fontWeight: '700' },
  name: { fontWeight: '700', paddingRight: space.s, textAlign: 'left', width: 148 },
  badgeCell: { alignItems: 'center', width: columnWidth },
  badge: {
    borderRadius: radius.round,
    color: '#ffffff',
    fontSize: font.small,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: space.s,
    paddingVertical: 3,
  },
});
