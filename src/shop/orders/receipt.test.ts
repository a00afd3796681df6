/*
 * Checks the receipt's HTML as text, then how printing it deals with failure. The platform's
 * printing is mocked, so no printer is needed and a print can be made to fail. Each case changes a
 * few fields of one sample order.
 */
import { Alert } from '#/platform/alert';
import { printHtml } from '#/platform/printing';
import { sampleOrder } from '#dev/testing/sampleOrder';
import { orderPrintHtml, printShopOrder } from './receipt';

// A bare mock returns undefined, which printShopOrder awaits as a print that worked.
jest.mock('#/platform/printing', () => ({ printHtml: jest.fn() }));

const line = sampleOrder.lines[0] as (typeof sampleOrder.lines)[number];

test('nothing that a person or the shop wrote becomes part of the document', () => {
  const html = orderPrintHtml({
    ...sampleOrder,
    storeName: 'Gusto & <Sapore>',
    notes: `<script>"'`,
    lines: [{ ...line, name: '<b>', quantity: '<i>' as never, added: ['<u>'], size: '<s>', notes: '<p>' }],
  });
  expect(html).toContain('<h1>Gusto &amp; &lt;Sapore&gt;</h1>');
  expect(html).toContain('<p>&lt;script&gt;&quot;&#39;</p>');
  // Number('<i>') gives NaN, so even a quantity of the wrong type can't bring in markup.
  expect(html).toContain('NaN × &lt;b&gt; · &lt;s&gt;<br><small>+ &lt;u&gt; · &lt;p&gt;</small>');
});

test('what an order lacks leaves no trace', () => {
  const plain = { ...line, added: [] };
  // \s also matches a no-break space, so the expected amount can be written with a plain one.
  const html = orderPrintHtml({ ...sampleOrder, checkout: null, lines: [plain] }).replace(/\s/g, ' ');
  expect(html).toContain('3 × Margherita<br><small></small>');
  expect(html).toContain('<p>Giulia Ferrari<br>Appena pronto</p>');
  expect(html).toContain('<h2>Totale 13,00 €</h2>');
  expect(html).not.toContain('Sconto');
  expect(orderPrintHtml({ ...sampleOrder, customerPhone: '+32470000000' })).toContain(
    'Ferrari<br>Telefono: +32470000000<br>',
  );
});

test('whatever goes wrong is told, and nothing fails', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation();
  await printShopOrder(sampleOrder);
  expect(alert).not.toHaveBeenCalled();
  jest.mocked(printHtml).mockRejectedValueOnce(new Error('no printer'));
  await printShopOrder(sampleOrder);
  // The rejection above served one call only. This one fails earlier, while the HTML is built from
  // null lines.
  await printShopOrder({ ...sampleOrder, lines: null as never });
  expect(alert.mock.calls.map(([title]) => title)).toEqual(['Stampa', 'Stampa']);
});
