import { screens } from '../support/shots';

const small = { height: 640, width: 360 };

screens('stories', async ({ back, button, page, press, sees, signIn, circuit }, shot) => {
  await signIn('Giulia Ferrari');
  await press('Home');
  await button(/^Apri storie/)
    .first()
    .scrollIntoViewIfNeeded();
  await shot('01-rail');
  await press('Apri storie Pizzeria Vesuvio');
  await page.getByLabel('Storia Pizzeria Vesuvio').waitFor();
  await press('Cuore');
  await shot('02-photo');
  await press('Storia successiva');
  await page.waitForFunction('document.querySelector("video")?.currentTime > 0.5');
  await shot('03-film', small);
  await press('Chiudi storie');

  await button('Vai al Menu').scrollIntoViewIfNeeded();
  await shot('04-ad');
  await shot('05-ad-small', small);
  await sees('1 / 5');
  await press('Commenti');
  await sees(/^(Presa ieri, impasto leggerissimo|Il cornetto migliore di Liège)\.$/);
  await shot('06-comments', small);
  await back();

  await press('Altro');
  await press('Français');
  await press('Accueil');
  await press('Ouvrir les stories de Pizzeria Vesuvio');
  circuit.fail({ path: 'shop', action: 'reactToStory', kind: 'refused', status: 403 });
  await press('Câlin');
  await sees('Réaction non envoyée. Réessayez.');
  await shot('07-french', small);
  await press('Fermer les stories');
  await button('Aller au menu').scrollIntoViewIfNeeded();
  await shot('08-french-ad', small);
});
