/*
 * Turns an incoming HTTP request into a body, a token and possibly an uploaded file. `decode`
 * chooses by content type: multipart requests go through busboy in `readUpload`, other POST
 * requests through `readText`, and the rest are read from the query. The request stream can be
 * consumed once, so exactly one of these readers may run.
 */
import type { IncomingMessage } from 'node:http';
import busboy from 'busboy';

export interface Upload {
  fields: Record<string, string>;
  file?: { type: string; data: Buffer };
}

interface Decoded {
  body: unknown;
  token: string;
  upload?: Upload;
}

/**
 * Decodes a request: `json` and `access_token` are in the query or the form. Uploads contain their token as a form
 * field.
 */
export async function decode(request: IncomingMessage, query: URLSearchParams): Promise<Decoded> {
  const type = request.headers['content-type'] ?? '';
  if (type.startsWith('multipart/form-data')) {
    const upload = await readUpload(request);
    return { body: upload.fields, token: upload.fields['access_token'] ?? '', upload };
  }
  const form = request.method === 'POST' ? new URLSearchParams(await readText(request)) : query;
  // An absent or empty `json` becomes `{}`, while malformed JSON rejects the promise. The token
  // comes from the query even if the body is a form.
  return { body: JSON.parse(form.get('json') || '{}'), token: query.get('access_token') ?? '' };
}

export async function readText(request: IncomingMessage): Promise<string> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  // Joins the bytes before decoding, because a Chinese character may be split between two chunks.
  return Buffer.concat(chunks).toString('utf8');
}

function readUpload(request: IncomingMessage): Promise<Upload> {
  return new Promise((resolve, reject) => {
    const upload: Upload = { fields: {} };
    const parser = busboy({ headers: request.headers });
    parser.on('field', (name, value) => (upload.fields[name] = value));
    parser.on('file', (_name, stream, { mimeType }) => {
      const chunks: Buffer[] = [];
      stream.on('error', reject);
      stream.on('data', (chunk: Buffer) => chunks.push(chunk));
      // With several files in a request, the one that ends last is kept.
      stream.on('end', () => (upload.file = { type: mimeType, data: Buffer.concat(chunks) }));
    });
    // `close` comes after the fields and files have been read, so the upload is complete here.
    parser.on('close', () => resolve(upload));
    parser.on('error', reject);
    request.pipe(parser);
  });
}
