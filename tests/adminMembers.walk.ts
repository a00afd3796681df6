import assert from 'node:assert/strict';
import { type Member, memberOf } from '../dev/circuit/town/members';
import { holdUp, until } from './support/circuit';
import { openConsole, openConsoleTool } from './support/console';
import { walk } from './support/walk';

walk(
  'an administrator moves a member, invites, suspends a pasted list and shares the export',
  async (phone) => {
    const { circuit, press, type, sees } = phone;
    const memberNamed = (name: string) => memberOf(circuit.person(name), circuit) as Member;
    await openConsole(phone);
    await openConsoleTool(phone, 'Player e rete', 'Correzioni singole');
    await type('Cerca player', 'luca.moretti');
    await press('Cerca');
    await press(/^Luca Moretti/);
    await type('Cerca sponsor', 'karim');
    await press('Cerca');
    await press(/^Karim Benali/);
    await type('Motivo del trasferimento', 'Sponsor sbagliato');
    circuit.fail({ action: 'transfer', kind: 'lost' });
    await press('Conferma trasferimento');
    await sees('Trasferimento completato e registrato.');
    assert.equal(memberNamed('Luca Moretti').parentId, memberNamed('Karim Benali').id);

    await openConsoleTool(phone, 'Player e rete', 'Invita o sposta Player');
    await type('Cerca sponsor', 'giulia.ferrari');
    await press('Cerca');
    await press(/^Giulia Ferrari/);
    await press('Condividi invito');
    await sees(/— Giulia$/);
    await press('Copia');
    await sees('Invito condiviso.');

    await openConsoleTool(phone, 'Player e rete', 'Operazioni multiple');
    await press('Export CSV');
    await press('Condividi CSV completo');
    await sees(/^Email,Nome,Balance NB/);
    await press('Copia');
    await sees(/Player esportati\.$/);
    await press('Sospensione multipla');
    await type('Email', 'emma.dubois@zefo.test\nkarim.benali@zefo.test');
    await press('Cerca Player');
    await type('Motivo', 'Account non più usati');
    await type('Conferma', 'SOSPENDI');
    // The tool is left while the first of them is on its way.
    const letGo = holdUp(circuit, { action: 'suspend' });
    await press('Sospendi account');
    await openConsoleTool(phone, 'Sistema', 'Registro azioni');
    letGo();
    await until(() =>
      ['Emma Dubois', 'Karim Benali'].every((name) => memberNamed(name).status === 'suspended'),
    );
  },
);
