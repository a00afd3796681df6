import { walk } from './support/walk';

walk('a second window is another phone, and each stays itself over a reload', async (phone) => {
  await phone.signIn('Giulia Ferrari');
  const second = await phone.window();
  await second.signIn('Marco Esposito');
  for (const { restart } of [phone, second]) await restart();
  await phone.press('Altro');
  await phone.sees('Giulia Ferrari');
  await second.press('Altro');
  await second.sees('Marco Esposito');
});
