import { writeCampaign } from './support/campaigns';
import { openTool } from './support/storeTool';
import { walk } from './support/walk';

walk('an owner creates a campaign, activates it, and a member meets it on Home', async (phone) => {
  const { press, sees, seesNo, signIn, another } = phone;
  await signIn('Marco Esposito');
  await openTool(phone, 'Crescita', 'Marketing');
  await writeCampaign(phone);
  await press('✓ Crea Campagna');
  await sees(/È in bozza: premi Attiva/);
  await sees('BOZZA');
  // The newest stands first.
  await phone.page.getByRole('button', { name: 'Attiva', exact: true }).first().click();
  await sees('Campagna attivata');
  await seesNo('BOZZA');
  const member = await another();
  await member.signIn('Giulia Ferrari');
  await member.press('Home');
  await member.sees('Lunedì pizza a 5 euro');
});
