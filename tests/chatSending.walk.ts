import assert from 'node:assert/strict';
import { conversationsOf } from '../dev/circuit/town/conversations';
import { type Member, memberOf } from '../dev/circuit/town/members';
import { type Phone, walk } from './support/walk';

const field = 'Scrivi un messaggio';

async function openChat({ press, sees }: Phone) {
  await press('Chat');
  await press('Apri chat Luca Moretti');
  await sees('Stasera sono di turno.');
}

function saidIn({ circuit }: Phone): string[] {
  const giulia = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
  const conversation = conversationsOf(giulia, circuit).find(({ id }) => id === 'chat-luca-moretti');
  return conversation?.messages.map(({ content }) => content) ?? [];
}

walk('a message whose answer gets lost outlives the app, and arrives once', async (phone) => {
  const { circuit, press, type, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await openChat(phone);
  circuit.fail({ action: 'send', kind: 'lost' });
  await type(field, 'Arrivo!');
  await press('Invia');
  await sees('Richiesta salvata sul telefono — tocca invio per riprovare');

  await phone.restart();
  await openChat(phone);
  await press('Riprova invio');
  await sees('Messaggio inviato.');
  await type(field, 'Porto il dolce');
  await press('Invia');
  await sees('Porto il dolce');
  assert.deepEqual(saidIn(phone).slice(-2), ['Arrivo!', 'Porto il dolce']);
});

walk('without a network the last conversations can be read, until their member signs out', async (phone) => {
  const { circuit, page, press, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await openChat(phone);

  await phone.restart();
  await press('Chat');
  await phone.button('Apri chat Luca Moretti').waitFor();
  const { receive } = circuit;
  circuit.receive = async () => null;
  await openChat(phone);
  await sees('Invio non disponibile. Riapri la conversazione per riprovare.');

  circuit.receive = receive;
  assert.equal((await keptChats(page)).length, 1);
  await phone.back();
  await press('Altro');
  await press('Giulia Ferrari');
  await press('Esci dall’account');
  await press('OK');
  await sees('Accedi a ZEFO');
  assert.deepEqual(await keptChats(page), []);
});

/** The files in which the phone keeps conversations. */
function keptChats(page: Phone['page']): Promise<string[]> {
  return page.evaluate(async () => {
    const databases = await indexedDB.databases();
    const paths = databases.map(({ name = '' }) => {
      return new Promise<string[]>((resolve) => {
        const opening = indexedDB.open(name);
        opening.onsuccess = () => {
          const reading = opening.result.transaction('files').objectStore('files').getAllKeys();
          reading.onsuccess = () => resolve(reading.result.map(String));
        };
      });
    });
    return (await Promise.all(paths)).flat().filter((path) => path.startsWith('cache/zefo-chat-archive/'));
  });
}
