import {
  type c2s_proto_id,
  PB_MESSAGE,
  PROTO_ENTRIES,
  type RecordCodec,
  records,
  type s2c_proto_id,
  type ValueOf,
} from "#protocol";

type NameAfter<Prefix extends string, Key> = Key extends `${Prefix}${infer Name}` ? Name : never;

/** A request by its name: "player_lv_up". */
export type RequestName = NameAfter<"c2s_", keyof typeof c2s_proto_id>;
/** A reply or push by its name. */
export type ReplyName = NameAfter<"s2c_", keyof typeof s2c_proto_id>;

export type RequestOf<Name extends RequestName> = ValueOf<(typeof records)[`c2s_${Name}`]>;
export type ReplyOf<Name extends ReplyName> = ValueOf<(typeof records)[`s2c_${Name}`]>;

export interface Request {
  readonly name: RequestName;
  readonly record: object;
}

/** What goes to a client: a record, or the code that says why there is none. */
export interface Message {
  readonly name: ReplyName;
  readonly record?: object;
  readonly error?: number;
}

export const message = <Name extends ReplyName>(name: Name, record: ReplyOf<Name>): Message => ({ name, record });

const entriesById = new Map(PROTO_ENTRIES.map((entry) => [entry.id, entry]));
const entriesByName = new Map<string, (typeof PROTO_ENTRIES)[number]>(
  PROTO_ENTRIES.map((entry) => [entry.name, entry]),
);

const codecOf = (name: string): RecordCodec => records[name as keyof typeof records];

/** The request in one frame of the socket; throws when the frame holds none. */
export function readRequest(frame: Uint8Array): Request {
  const { cmd = 0, data = new Uint8Array() } = PB_MESSAGE.decode(frame);
  const entry = entriesById.get(cmd);
  if (!entry || entry.dir === "s2c") throw new Error(`no request has the id ${cmd}`);
  return { name: entry.name as RequestName, record: codecOf(`c2s_${entry.name}`).decode(data) };
}

export function frameOf({ name, record, error = 0 }: Message): Uint8Array {
  const data = record && codecOf(`s2c_${name}`).encode(record as Record<string, unknown>);
  return PB_MESSAGE.encode({ cmd: idOf(name), ...(data && { data }), error_code: error });
}

/** Whether the client can decode a reply of this name. */
export function isAnswered(name: RequestName): name is RequestName & ReplyName {
  return entriesByName.get(name)?.dir === "both";
}

export function idOf(name: RequestName | ReplyName): number {
  return entriesByName.get(name)!.id;
}

export function nameOf(id: number): string | undefined {
  return entriesById.get(id)?.name;
}
