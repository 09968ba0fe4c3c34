import { Injectable } from '@angular/core';
import { Observable, catchError, of } from 'rxjs';
import { environment } from '../../environments/environment';
import { BackendService } from './request/backend.service';
import { formHttpOptions } from './request/http-options';
import { list } from './request/readers';
import { ReplyEnvelope, isSuccess } from './request/reply-envelope';

/** The check point of a QR code, which may not be registered yet. */
export interface LabelledPoint {
  id: number;
  qrNo: string;
  /** Set if the QR code is registered, for codes with a `type`. */
  buildingId?: number;
  /** Set if the QR code is registered, for codes without a `type`. */
  num?: number;
  projectId?: number;
}

/**
 * The response is valid if its status is 0 or 200. Only QR codes of type 1, those of check points, can be registered.
 */
export type QrCodeReply = ReplyEnvelope<LabelledPoint, unknown, { type?: number }>;

/** A product on a certification label. */
export interface CccfProduct {
  code?: string;
  deptName?: string;
  /** May have several parts separated by ">". The last part is the model. */
  productName?: string;
  sellArea?: string;
  fTableType?: string;
  productTime?: string;
  checker?: string;
  productSerial?: string;
  moveUnit?: string;
  batchNumber?: string;
  bargainNumber?: string;
  /** 1 if the record names the destination of the product, otherwise it names a dealer. */
  saleSort?: number;
  flowArea?: string;
  businessmanInfo?: string;
  goodsReachDate?: string;
}

export interface LabelInfo {
  ccfProduct?: unknown;
}

/** State of a QR label. Only "free" ones can be registered; "foreign" ones belong to another project. */
export type LabelState = 'refused' | 'registered' | 'unknown' | 'foreign' | 'free';

export function labelState({ status, obj, object }: QrCodeReply, currentProject: number | ''): LabelState {
  if (status !== 0 && !isSuccess({ status })) return 'refused';
  if (obj?.type ? object?.buildingId : object?.num) return 'registered';
  if (obj?.type !== 1 || !object) return 'unknown';
  return Number(object.projectId) === currentProject ? 'free' : 'foreign';
}

/** The permissions to register labels. One of them is enough. */
export const registerCodes = ['device_manage_edit', 'device_manage_register'];

export function mayRegister(permission: string[]): boolean {
  return permission.some((code) => registerCodes.includes(code));
}

/** Requests for scanned QR codes and certification labels. */
@Injectable({ providedIn: 'root' })
export class ScanService extends BackendService {
  /**
   * Emits no products if the backend rejects the label, and undefined if the request fails, because the label may still
   * be valid.
   */
  readonly getCccf = this.operation<string, CccfProduct[] | undefined>(
    'baseUrl99',
    '/other/cccf/findLabelInfoByCode',
    { ...list<CccfProduct, string>('object'), refused: () => [], failed: undefined },
    { body: (code) => ({ code }) },
  );
  private readonly LabelInfoUrl = '/mt/mtMaterialLoc/getLabelInfoByCodeList/';

  /**
   * Expects the complete URL of the request, so that the caller can decide which part of a scanned text is the code.
   */
  getQrcodeData(address: string): Observable<QrCodeReply> {
    return address ? this.http.post<QrCodeReply>(address, {}, formHttpOptions) : of({});
  }

  findLabel(code: string): Observable<QrCodeReply> {
    return this.getQrcodeData(`${environment.baseUrl3}/qrcode/${encodeURIComponent(code)}`);
  }

  /** Loads the product of a certification label. The URL is relative, so the request goes to the server of the app itself. */
  getLabelInfo(code: string): Observable<LabelInfo> {
    if (!code) return of({});
    return this.http
      .get<LabelInfo>(this.LabelInfoUrl + encodeURIComponent(code), formHttpOptions)
      .pipe(catchError(this.handleError<LabelInfo>('getLabelInfo', {})));
  }
}
