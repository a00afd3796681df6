import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { type Conversation, conversationsOf, say } from '../dev/circuit/town/conversations';
import { type Member, memberOf } from '../dev/circuit/town/members';
import { fingers } from './support/fingers';
import { type Phone, walk } from './support/walk';

/**
 * Where the message that begins so stands, in every picture that reaches the screen: what the list corrects before
 * that is nobody's business.
 */
async function watch(page: Page, beginning: string) {
  await page.evaluate(`{
    const isIt = ({ textContent }) => textContent.startsWith(${JSON.stringify(beginning)});
    window.places = [];
    const aboutToDraw = new ResizeObserver(() => {
      const message = [...document.querySelectorAll('[dir=auto]')].find(isIt);
      if (message) places.push(message.getBoundingClientRect().y);
      aboutToDraw.disconnect();
      requestAnimationFrame(() => aboutToDraw.observe(document.body));
    });
    aboutToDraw.observe(document.body);
  }`);
  return async () => {
    const places = await page.evaluate<number[]>('places.splice(0)');
    assert.ok(places.length > 20);
    return Math.max(...places) - Math.min(...places);
  };
}

/** Scrolls up until a message is well in sight and at rest, and gives its place. */
async function reach({ page }: Phone, beginning: RegExp) {
  const { drag, lift } = await fingers(page);
  const message = page.getByText(beginning);
  for (let time = 0; time < 60; time++) {
    const box = (await message.count()) > 0 ? await message.boundingBox() : null;
    if (box && box.y > 250) return { x: box.x + 20, y: box.y + 10 };
    await drag({ x: 200, y: 200 }, { x: 0, y: 400 }, 10);
    // A finger that rests before it lifts flings nothing.
    await page.waitForTimeout(200);
    await lift();
    await page.waitForTimeout(200);
  }
  throw new Error(`${beginning} does not show.`);
}

walk(
  'older messages come in above without moving those on the screen',
  async (phone) => {
    const { page, press, sees } = phone;
    await reach(phone, /^451\. /);
    const { drag, lift } = await fingers(page);
    await drag({ x: 200, y: 300 }, { x: 0, y: 250 });
    await lift();
    await page.waitForTimeout(500);
    const moved = await watch(page, '451.');
    await press('Messaggi precedenti');
    await sees(/^449\. /);
    await page.waitForTimeout(500);
    assert.ok((await moved()) < 1);
  },
  { example: 'thread' },
);

/** Keeps photos from loading until the returned function is called. */
async function holdPhotos(page: Page) {
  await page.evaluate(`{
    const Photo = window.Image;
    const { set } = Object.getOwnPropertyDescriptor(HTMLImageElement.prototype, 'src');
    const waiting = [];
    window.Image = function () {
      const photo = new Photo();
      return Object.defineProperty(photo, 'src', { set: (address) => waiting.push(() => set.call(photo, address)) });
    };
    window.letPhotosCome = () => {
      window.Image = Photo;
      for (const load of waiting) load();
    };
  }`);
  return () => page.evaluate('letPhotosCome()');
}

walk(
  'a photo that comes late takes its room without moving what is under the finger',
  async (phone) => {
    const { page } = phone;
    const letPhotosCome = await holdPhotos(page);
    const { put, lift } = await fingers(page);
    await put(await reach(phone, /^475\. /));
    const length = () =>
      page
        .getByLabel('Apri foto')
        .evaluateAll((photos) => photos.reduce((sum, it) => sum + it.clientHeight, 0));
    const before = await length();
    const moved = await watch(page, '475.');
    await letPhotosCome();
    while ((await length()) > before - 100) await page.waitForTimeout(100);
    await page.waitForTimeout(300);
    assert.ok((await moved()) < 1);
    await lift();
  },
  { example: 'thread' },
);

walk(
  'the composer is above the keyboard, whether the phone makes the window smaller or not',
  async (phone) => {
    const { page } = phone;
    const composer = page.getByLabel('Messaggio', { exact: true });
    const foot = async () => {
      await page.waitForTimeout(300);
      const box = await composer.boundingBox();
      return box ? box.y + box.height : 0;
    };
    const keyboard = (height: number) =>
      page.evaluate(`{
        const boundingRect = { height: ${height}, top: ${height && 915 - height} };
        Object.defineProperty(navigator.virtualKeyboard, 'boundingRect', { configurable: true, value: boundingRect });
        navigator.virtualKeyboard.dispatchEvent(new Event('geometrychange'));
      }`);
    const last = () => page.getByText(/^499\. /).boundingBox();
    assert.equal(await foot(), 915 - 8);
    await keyboard(300);
    assert.equal(await foot(), 615 - 8);
    assert.ok(((await last())?.y ?? 999) < 615, 'the newest message stays in sight');
    await keyboard(0);

    const place = await reach(phone, /^475\. /);
    await page.waitForTimeout(500);
    const moved = await watch(page, '475.');
    await keyboard(300);
    await foot();
    await keyboard(0);
    await page.setViewportSize({ width: 412, height: 615 });
    await keyboard(300);
    assert.equal(await foot(), 615 - 8);
    assert.ok((await moved()) < 1, `it stood at ${place.y}`);
  },
  { example: 'thread' },
);

walk('the message that an answer quotes comes into view, near or far', async (phone) => {
  const { circuit, page, press } = phone;
  const [giulia, luca] = ['Giulia Ferrari', 'Luca Moretti'].map(
    (name) => memberOf(circuit.person(name), circuit) as Member,
  ) as [Member, Member];
  const talk = conversationsOf(giulia, circuit).find(({ id }) => id === 'chat-luca-moretti') as Conversation;
  const lines = Array.from({ length: 90 }, (_, place) =>
    say(talk, luca, circuit, { content: `Riga ${place}. ${'E ancora. '.repeat((place * 7) % 12)}` }),
  );
  const quoted = [20, 80];
  for (const place of quoted) say(talk, luca, circuit, { content: 'Ecco', replyToId: lines[place]?.id });
  await phone.signIn('Giulia Ferrari');
  await press('Chat');
  await press('Apri chat Luca Moretti');
  for (const place of quoted.reverse()) {
    await page
      .getByLabel(/^Vai al messaggio/)
      .filter({ hasText: `Riga ${place}.` })
      .click();
    const message = page.getByText(`Riga ${place}.`).first();
    const top = async () => (await message.boundingBox())?.y ?? -1;
    const isInView = (y: number) => y > 100 && y < 300;
    // A busy machine takes its time.
    for (let time = 0; time < 100 && !isInView(await top()); time++) await page.waitForTimeout(100);
    await page.waitForTimeout(1000);
    const y = await top();
    assert.ok(isInView(y), `line ${place} stands at ${y}`);
    await press('Indietro');
    await press('Apri chat Luca Moretti');
  }
});
