import { useWindowDimensions } from './kit';

/** Whether the screen is too low to show, beside what matters most, what could do without room. */
export const useLowScreen = () => useWindowDimensions().height < 700;
