import { putBackKnownFields } from '../../src/assets/drumo/repeatedFields';
import type { FormattedCell } from '../../src/assets/hqformat/FormattedCell';
import { startFormatWorker } from '../../src/assets/webdataclient/startWorkers';
import { TableReader } from '../../src/assets/webdataclient/TableReader';
import { plainRows } from './plainRows';
import type { Push, Received } from './push';

type Rows = Record<string, FormattedCell>[];

/** Measured by run.ts, which finds this under `bench`. */
export class Bench {
  private readonly market = new Worker('/assets/bench/marketWorker.js');
  private readonly complete = putBackKnownFields();
  private frames: ArrayBuffer[] = [];
  private texts: string[] = [];
  private reader!: TableReader;
  private fields: string[] = [];

  async open(count: number, needFormatFields: string[]): Promise<void> {
    const places = Array.from({ length: count }, (_, index) => index);
    this.frames = await Promise.all(places.map(async (at) => (await fetch(`/frame/${at}`)).arrayBuffer()));
    this.texts = await Promise.all(places.map(async (at) => (await fetch(`/json/${at}`)).text()));
    this.fields = needFormatFields.map((name) => name.toLowerCase());
    const options = { hqEnable: true, formatType: 'list', needFormatFields };
    this.reader = new TableReader(options, await startFormatWorker('/assets/'), 'quotes');
    await this.reader.prepare('QVSELECT MATCH ZCODES("A")');
  }

  /** Milliseconds from the table in the worker to its rows on the page. */
  async frame(index: number): Promise<{ time: number; rows: Rows }> {
    const push = await this.push(new Uint8Array(this.frames[index].slice(0)));
    if (!('result' in push)) throw new Error('no table came');
    this.complete(push.result);
    const { data, error } = await this.reader.read(push.result);
    const time = now() - push.start;
    if (error) throw new Error(error.message);
    return { time, rows: data.content as Rows };
  }

  async json(index: number): Promise<{ time: number; rows: Rows }> {
    const push = await this.push(this.texts[index]);
    if (!('json' in push)) throw new Error('no text came');
    const rows = plainRows(push.json, (name) => this.fields.includes(name));
    return { time: now() - push.start, rows };
  }

  /** Both ways must show the same. */
  async check(index: number): Promise<void> {
    const [ours, plain] = [(await this.frame(index)).rows, (await this.json(index)).rows];
    plain.forEach((row, at) =>
      Object.entries(row).forEach(([name, cell]) => {
        const [a, b] = [JSON.stringify(ours[at][name]), JSON.stringify(cell)];
        if (a !== b) throw new Error(`table ${index}, row ${at}, ${name}: ${a} instead of ${b}`);
      }),
    );
  }

  async measure(way: 'frame' | 'json', index: number): Promise<number> {
    return (await this[way](index)).time;
  }

  private push(table: Received): Promise<Push> {
    return new Promise((resolve) => {
      this.market.onmessage = ({ data }: MessageEvent<Push>) => resolve(data);
      this.market.postMessage(table, typeof table === 'string' ? [] : [table.buffer]);
    });
  }
}

const now = () => performance.timeOrigin + performance.now();

Object.assign(window, { bench: new Bench() });
