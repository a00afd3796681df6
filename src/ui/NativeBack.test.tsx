import { render, renderHook } from '@testing-library/react-native';
import { NativeBackProvider, useNativeBack, useStepBack } from './NativeBack';

let press: () => boolean;
jest.mock('#/platform/hardwareBack', () => ({
  onHardwareBack: (pressed: () => boolean) => {
    press = pressed;
    return () => {};
  },
}));

const asked: string[] = [];

function Screen({
  name,
  priority,
  on = true,
  takes = false,
}: {
  name: string;
  priority: number;
  on?: boolean;
  takes?: boolean;
}) {
  const pressed = () => {
    asked.push(name);
    if (!takes) return false;
  };
  useNativeBack(on, pressed, priority);
  return null;
}

beforeEach(() => {
  asked.length = 0;
});

test('asks from the highest priority down, the earlier first among equals, until one takes it', () => {
  const screens = (first: boolean, takes: boolean) => (
    <NativeBackProvider>
      <Screen name="shell" priority={0} takes={takes} />
      <Screen name="first" on={first} priority={10} />
      <Screen name="second" priority={10} />
      <Screen name="sheet" priority={1000} />
    </NativeBackProvider>
  );
  const { rerender } = render(screens(true, false));
  expect(press()).toBe(false);
  expect(asked).toEqual(['sheet', 'first', 'second', 'shell']);

  rerender(screens(false, true));
  rerender(screens(true, true));
  asked.length = 0;
  expect(press()).toBe(true);
  expect(asked).toEqual(['sheet', 'second', 'first', 'shell']);
});

test('the arrow of a screen closes what is open in it before it leaves', () => {
  const { result, rerender } = renderHook(
    ({ isOpen }: { isOpen: boolean }) => {
      useNativeBack(isOpen, () => asked.push('closed'), 40);
      return useStepBack(() => asked.push('left'));
    },
    { initialProps: { isOpen: true }, wrapper: NativeBackProvider },
  );
  result.current();
  rerender({ isOpen: false });
  result.current();
  expect(asked).toEqual(['closed', 'left']);
});
