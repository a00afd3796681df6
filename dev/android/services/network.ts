import type { Circuit } from '../../circuit/machine/call';
import { SharedObject } from '../expo';
import type { Run } from '../run';

type Request = { method: string; headers: [string, string][]; redirect: RequestRedirect };

/** The phone's `fetch`, whose whole network is the circuit: after ExpoFetchModule.kt. */
export function networkOf({ native }: Run, circuit: Circuit) {
  class NativeResponse extends SharedObject {
    reply?: Response;
    get status() {
      return this.reply?.status ?? -1;
    }
    get _rawHeaders() {
      return [...(this.reply?.headers ?? [])];
    }
    text = native(async () => this.reply?.text());
  }

  class NativeRequest extends SharedObject {
    #abortion = new AbortController();
    constructor(readonly response: NativeResponse) {
      super();
    }
    start = native(async (url: string, init: Request, body: Uint8Array | null) => {
      const text = body ? Buffer.from(body).toString() : undefined;
      this.response.reply = await circuit.fetch(url, { ...init, body: text, signal: this.#abortion.signal });
    });
    cancel() {
      this.#abortion.abort();
    }
  }

  return { ExpoFetchModule: { NativeRequest, NativeResponse } };
}
