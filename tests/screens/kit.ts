import { screens } from '../support/shots';

screens(
  'kit',
  async ({ press, sees, back }, shot) => {
    await sees('Nessun turno');
    await shot('1-kit');
    await press('Apri orari');
    await sees('Conferma');
    await shot('2-sheet');
    await back();
    await press('Elimina turno');
    await sees('Annulla');
    await shot('3-dialog');
  },
  { example: 'kit' },
);
