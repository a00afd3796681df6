import { readWalletPulse } from '#/wallet/walletService';
import { createCircuit } from '../../machine/circuit';
import { pushesFor, registerPhone } from '../../machine/phones';
import { signedIn } from '../../machine/signedIn';
import { orderBelow } from './orders';

test('an order three levels below rings on the phone, and is in the wallet and in the day’s figures', async () => {
  const circuit = createCircuit();
  const giulia = circuit.person('Giulia Ferrari');
  const { origin, getToken } = signedIn(circuit, giulia.name);
  const pulse = async () => readWalletPulse(origin, getToken, new AbortController().signal);
  const before = await pulse();
  registerPhone(circuit, 'phone', giulia.userId);
  const order = orderBelow(circuit, giulia, 3);

  const [push] = await pushesFor(circuit, 'phone');
  expect(push).toMatchObject({ channel: 'zefo-network-money', data: { money: 'network', level: '3' } });
  const after = await pulse();
  const [newest] = after.wallet.items;
  expect(newest).toMatchObject({ kind: 'commission', level: 3, orderId: order.collection?.id });
  const earned = BigInt(newest?.points ?? 0);
  expect(BigInt(after.me.balancePoints ?? 0) - BigInt(before.me.balancePoints ?? 0)).toBe(earned);
  const atLevel = ({ me }: typeof before) => BigInt(me.home?.today.levels[2]?.points ?? 0);
  expect(atLevel(after) - atLevel(before)).toBe(earned);
});
