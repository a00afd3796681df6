import { openTool } from './support/storeTool';
import { type Phone, walk } from './support/walk';

async function change({ press, sees }: Phone, right: string) {
  await press('Modifica permessi Luca Moretti');
  await press(right);
  await press('Salva permessi');
  await sees('Permessi staff salvati.');
}

walk('a right that the owner gives or takes counts on the employee’s phone at once', async (owner) => {
  await owner.signIn('Marco Esposito');
  await openTool(owner, 'Gestione', 'Permessi');
  const employee = await owner.another();
  await employee.signIn('Luca Moretti');
  await employee.press('Altro');
  await employee.sees('Turni');
  await employee.seesNo(/^Punto vendita$/);

  await change(owner, 'Gestione menu');
  await employee.press('Punto vendita');
  await employee.press(/^Cambia$/);
  await employee.press('Gestione');
  await employee.sees('Delega staff richiesta');

  await change(owner, 'Gestione permessi staff');
  await employee.seesNo('Delega staff richiesta');
  await employee.press('Permessi');
  await employee.sees('Permessi del team');

  await change(owner, 'Revoca entrambi i permessi');
  await employee.seesNo('Permessi del team');
});
