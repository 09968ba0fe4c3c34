import { environment } from '../../environments/environment';

export enum ScannedCodeKind {
  UnrecognisedCode,
  CertificationLabelCode,
  PcLoginCode,
  /** Any other URL, which may contain the code of a check point. */
  CheckPointCode,
}

/** The `type` parameter of `/scan`. It determines which results the opening screen receives from `EventsService`. */
export enum ScanType {
  Code = 1,
  /** A `ReadCode` for each scanned code. */
  NavCode = 2,
  Text = 3,
}

export interface ReadCode {
  code: string;
  /** Call it with true if the code was valid, or with false to scan the next one. */
  resolve: (found: boolean) => void;
}

/** Returns the kind of a QR label, NFC tag or opened link, by its text. */
export function codeKind(text: string): ScannedCodeKind {
  const holds = (piece: string) => text.includes(piece);
  if (!holds('http') && !holds('lable')) return ScannedCodeKind.UnrecognisedCode;
  if ([...environment.certificationMarkers, 'lableFind.jsp'].some(holds)) return ScannedCodeKind.CertificationLabelCode;
  return holds('loginUpQrCodeLoginInfo') ? ScannedCodeKind.PcLoginCode : ScannedCodeKind.CheckPointCode;
}

/** Returns the last part of a URL path. */
export function lastSegment(text: string): string {
  return text.slice(text.lastIndexOf('/') + 1).split('?')[0];
}

/** Returns the code of a certification label, which is the first value in its URL. */
export function labelCode(text: string): string {
  return text.split('=')[1] ?? '';
}

/** Removes the parameters that the app adds to each request itself. */
export function withoutOwnFields({
  json: _json,
  access_token: _token,
  ...fields
}: Record<string, string>): Record<string, string> {
  return fields;
}
