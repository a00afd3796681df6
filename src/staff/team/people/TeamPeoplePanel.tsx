import type { ComponentProps } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { DepartmentPeople } from './DepartmentPeople';
import { PeoplePage } from './PeoplePage';
import { type RegisterView, usePeopleRegister } from './usePeopleRegister';

type Props = Omit<ComponentProps<typeof DepartmentPeople>, 'register'> & {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  onClose(): void;
  /** A part of the Team department, and not a page of its own. */
  inline?: boolean;
  initialView?: RegisterView;
  /** Opens on the form for a newcomer. */
  initialNew?: boolean;
  /** Whenever it is another number, that form opens again. */
  newcomers?: number;
};

/** Who works in a store, and every decision about them. */
export function TeamPeoplePanel(props: Props) {
  const { origin, actorId, merchantId } = props;
  return <Register {...props} key={JSON.stringify([origin, actorId, merchantId])} />;
}

function Register({ origin, getToken, actorId, merchantId, onClose, ...props }: Props) {
  const { inline = false, initialView = 'people', initialNew = false, newcomers = 0, ...department } = props;
  const scope = { origin, actorId, merchantId, mode: 'manager' } as const;
  const start = { initialView, initialNew, newcomers, inline, onClose };
  const register = usePeopleRegister(scope, getToken, start);
  // A page of its own hears the back button itself. What is to be confirmed closes before a form below it asks.
  useNativeBack(inline, register.back, register.confirmation ? backLevel.step : backLevel.detail);
  return inline ? (
    <DepartmentPeople {...department} register={register} />
  ) : (
    <PeoplePage register={register} />
  );
}
