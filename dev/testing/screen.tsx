import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { slowTapMs } from '#/ui/secondTap';
import { createCircuit } from '../circuit/machine/circuit';
import { signedIn } from '../circuit/machine/signedIn';

type Name = string | RegExp;
type Thing = ReturnType<typeof screen.getByText>;
type Account = ReturnType<typeof signedIn>;

/** Test support: shows a panel to one of the circuit's people, who uses it by what it says. */
export function open(
  panel: (account: Account) => ReactElement,
  name = 'Giulia Ferrari',
  circuit = createCircuit(),
) {
  const account = signedIn(circuit, name);
  render(panel(account));
  return { circuit, account, press, write, settled };
}

/** Presses the last thing of this name or text that can be pressed, as soon as there is one. */
export async function press(name: Name): Promise<void> {
  const thing = await waitFor(() => {
    const found = named(name).filter(isEnabled).at(-1);
    if (!found) throw new Error(`Nothing called ${name} can be pressed.`);
    return found;
  });
  fireEvent.press(thing);
  await settled();
}

export const canPress = (name: Name): boolean => named(name).some(isEnabled);

export async function write(field: Name, text: string): Promise<void> {
  fireEvent.changeText(await screen.findByLabelText(field), text);
  await settled();
}

/** Lets everything come to an end that waits for nothing but its turn. */
export function settled(): Promise<void> {
  const isFaked = 'clock' in setTimeout;
  return act(() =>
    isFaked ? jest.advanceTimersByTimeAsync(0) : new Promise<void>((resolve) => setTimeout(resolve)),
  );
}

/** Lets so much time go by that the next press is no second tap. */
export const pause = () => act(() => new Promise((resolve) => setTimeout(resolve, slowTapMs)));

function named(name: Name): Thing[] {
  return [...screen.queryAllByLabelText(name), ...screen.queryAllByText(name)];
}

/** The first thing around it that hears presses decides, unless no touch gets there. */
function isEnabled(thing: Thing): boolean {
  let at: Thing | null = thing;
  while (at && typeof at.props.onPress !== 'function') at = at.parent;
  return at !== null && !at.props.disabled && isInReach(at);
}

function isInReach(thing: Thing | null): boolean {
  // Around several panels side by side stands a root without properties.
  return thing === null || (thing.props?.pointerEvents !== 'none' && isInReach(thing.parent));
}
