import type { Call, Circuit, Reply, Resource } from '../call';
import type { Fault } from '../faults';

/**
 * How tests, and whoever looks at the preview, provoke trouble and see what the app sent:
 * POST a fault to /circuit/faults; GET /circuit/requests.
 */
export const controls: Resource = {
  paths: ['/circuit/faults', '/circuit/requests', '/circuit/elsewhere'],
  open: true,
  answer(call: Call, circuit: Circuit): Reply {
    if (call.path === '/circuit/requests') {
      return { body: circuit.requests.filter(({ address }) => address !== '/circuit/requests') };
    }
    if (call.path === '/circuit/faults') circuit.fail(call.body as Fault);
    return { body: {} };
  },
};
