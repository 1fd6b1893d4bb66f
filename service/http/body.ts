import type { IncomingMessage } from 'node:http';
import type { Upload } from '../world';
import { isRecord, type Body } from './fields';
import { Refusal, refuse } from './refusal';

const MAX_BYTES = 20 * 1024 * 1024;

export interface ReadBody {
  body: Body;
  files: Map<string, Upload>; // by field name
}

export async function readBody(request: IncomingMessage): Promise<ReadBody> {
  const chunks: Buffer[] = [];
  let size = 0;
  // A body that is too large is still read to its end: browsers don't read the response before that.
  for await (const chunk of request) {
    size += chunk.length;
    if (size <= MAX_BYTES) chunks.push(chunk);
  }
  if (size > MAX_BYTES) throw new Refusal(413, { error: 'The file is too large.' });
  const content = Buffer.concat(chunks);
  const type = request.headers['content-type'] ?? '';
  if (type.startsWith('multipart/form-data')) return readForm(content, type);
  return { body: readText(content.toString(), type), files: new Map() };
}

function readText(content: string, type: string): Body {
  if (!content) return {};
  if (type.startsWith('application/x-www-form-urlencoded'))
    return Object.fromEntries(new URLSearchParams(content));
  let value: unknown;
  try {
    value = JSON.parse(content);
  } catch {
    refuse(400, 'The body is no valid JSON.');
  }
  return isRecord(value) ? value : refuse(400, 'The body must be a JSON object.');
}

async function readForm(content: Buffer, type: string): Promise<ReadBody> {
  const form = await new Response(new Uint8Array(content), { headers: { 'Content-Type': type } })
    .formData()
    .catch(() => refuse(400, 'The form is not complete.'));
  const body: Body = {};
  const files = new Map<string, Upload>();
  for (const [name, value] of form) {
    if (typeof value === 'string') body[name] = value;
    else files.set(name, { type: value.type, bytes: new Uint8Array(await value.arrayBuffer()) });
  }
  return { body, files };
}
