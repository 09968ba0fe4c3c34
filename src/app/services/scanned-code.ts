import { environment } from '../../environments/environment';

export enum ScannedCodeKind {
  UnrecognisedCode,
  CertificationLabelCode,
  PcLoginCode,
  /** Any other address: whoever reads it must still find a check point's code in it. */
  CheckPointCode,
}

/** What the screen that opens `/scan` with this as its `type` is handed by way of the events' single slot. */
export enum ScanType {
  Code = 1,
  /** One `ReadCode` after the other. */
  NavCode = 2,
  Text = 3,
}

export interface ReadCode {
  code: string;
  /** To be called with whether the code was of use; else the next one is read. */
  resolve: (found: boolean) => void;
}

/** What the text of a QR label, an NFC tag or an opened link stands for. */
export function codeKind(text: string): ScannedCodeKind {
  const holds = (piece: string) => text.includes(piece);
  if (!holds('http') && !holds('lable')) return ScannedCodeKind.UnrecognisedCode;
  if ([...environment.certificationMarkers, 'lableFind.jsp'].some(holds)) return ScannedCodeKind.CertificationLabelCode;
  return holds('loginUpQrCodeLoginInfo') ? ScannedCodeKind.PcLoginCode : ScannedCodeKind.CheckPointCode;
}

/** The code at the end of an address, without a query. */
export function lastSegment(text: string): string {
  return text.slice(text.lastIndexOf('/') + 1).split('?')[0];
}

/** The code of a certification label, which its address carries as the first value. */
export function labelCode(text: string): string {
  return text.split('=')[1] ?? '';
}

/** What a code adds to a request, less the fields that the app itself fills in. */
export function withoutOwnFields({
  json: _json,
  access_token: _token,
  ...fields
}: Record<string, string>): Record<string, string> {
  return fields;
}
