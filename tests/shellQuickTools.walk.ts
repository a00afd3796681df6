import { walk } from './support/walk';

walk('the sheet of quick tools goes with its tab, and back leads on from there', async (phone) => {
  const { page, press, seesNo } = phone;
  const home = page.getByRole('tab', { name: 'Home', selected: true });
  phone.circuit.fail({ path: 'cash', action: 'context', kind: 'refused', status: 503 });
  await phone.signIn('Giulia Ferrari');
  await press('Chat');
  await press('Tasti veloci');
  await press('Riprova abilitazioni');
  await seesNo('Tasti veloci');
  await page.getByRole('tab', { name: 'Chat', selected: true }).waitFor();
  await phone.back();
  await home.waitFor();
});
