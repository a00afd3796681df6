/** Sends a push to the running preview: `npx tsx dev/push.ts KIND PERSON [FIELD=VALUE ...]`. */
import { pushKinds } from './circuit/machine/samplePushes';

const [kind = '', person = '', ...fields] = process.argv.slice(2);
const preview = process.env.ZEFO_PREVIEW ?? `http://localhost:${process.env.PORT || 8080}`;

async function send() {
  if (!pushKinds.includes(kind)) throw new Error(`The kinds are ${pushKinds.join(', ')}.`);
  const data = Object.fromEntries(fields.map((field) => field.split('=', 2)));
  const body = JSON.stringify({ kind, person, data });
  const reply = await fetch(`${preview}/circuit/push`, { method: 'POST', body }).catch(() => {
    throw new Error(`No preview answers at ${preview}.`);
  });
  const outcome = await reply.json();
  if (!reply.ok) throw new Error(outcome.error);
  console.log(`${outcome.person}: ${outcome.phones} phone(s) reached.`);
}

send().catch(({ message }: Error) => {
  console.error(message);
  process.exitCode = 1;
});
