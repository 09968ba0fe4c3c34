import { Injectable } from '@angular/core';
import { Observable, catchError, of } from 'rxjs';
import { environment } from '../../environments/environment';
import { BackendService } from './request/backend.service';
import { formHttpOptions } from './request/http-options';
import { list } from './request/readers';
import { ReplyEnvelope, isSuccess } from './request/reply-envelope';

/** The check point that a code stands for, or will stand for once it is registered. */
export interface LabelledPoint {
  id: number;
  qrNo: string;
  /** Set once a code that has a kind is registered. */
  buildingId?: number;
  /** Set once a code without a kind is in use. */
  num?: number;
  projectId?: number;
}

/** Usable with status 0 or 200; kind 1 is a check point's label, the only one that can be registered. */
export type QrCodeReply = ReplyEnvelope<LabelledPoint, unknown, { type?: number }>;

/** A product that a certification label names. */
export interface CccfProduct {
  code?: string;
  deptName?: string;
  /** May be a path of parts separated by ">", the last of them the model. */
  productName?: string;
  sellArea?: string;
  fTableType?: string;
  productTime?: string;
  checker?: string;
  productSerial?: string;
  moveUnit?: string;
  batchNumber?: string;
  bargainNumber?: string;
  /** 1: reports where the product went; others report a dealer. */
  saleSort?: number;
  flowArea?: string;
  businessmanInfo?: string;
  goodsReachDate?: string;
}

export interface LabelInfo {
  ccfProduct?: unknown;
}

/** What can be done with a label: nothing, see its point, or register one, if it is free and of the current project. */
export type LabelState = 'refused' | 'registered' | 'unknown' | 'foreign' | 'free';

export function labelState({ status, obj, object }: QrCodeReply, currentProject: number | ''): LabelState {
  if (status !== 0 && !isSuccess({ status })) return 'refused';
  if (obj?.type ? object?.buildingId : object?.num) return 'registered';
  if (obj?.type !== 1 || !object) return 'unknown';
  return Number(object.projectId) === currentProject ? 'free' : 'foreign';
}

/** Any of these permission codes lets its holder register labels. */
export const registerCodes = ['device_manage_edit', 'device_manage_register'];

export function mayRegister(permission: string[]): boolean {
  return permission.some((code) => registerCodes.includes(code));
}

/** What scanned codes and certification labels stand for. */
@Injectable({ providedIn: 'root' })
export class ScanService extends BackendService {
  /** A refused label has no products. Nothing when the question got lost: that does not speak against the product. */
  readonly getCccf = this.operation<string, CccfProduct[] | undefined>(
    'baseUrl99',
    '/other/cccf/findLabelInfoByCode',
    { ...list<CccfProduct, string>('object'), refused: () => [], failed: undefined },
    { body: (code) => ({ code }) },
  );
  private readonly LabelInfoUrl = '/mt/mtMaterialLoc/getLabelInfoByCodeList/';

  /** Takes the whole address, so that a caller can say which of its texts is the code. */
  getQrcodeData(address: string): Observable<QrCodeReply> {
    return address ? this.http.post<QrCodeReply>(address, {}, formHttpOptions) : of({});
  }

  findLabel(code: string): Observable<QrCodeReply> {
    return this.getQrcodeData(`${environment.baseUrl3}/qrcode/${encodeURIComponent(code)}`);
  }

  /** Answered by the host that serves the app. */
  getLabelInfo(code: string): Observable<LabelInfo> {
    if (!code) return of({});
    return this.http
      .get<LabelInfo>(this.LabelInfoUrl + encodeURIComponent(code), formHttpOptions)
      .pipe(catchError(this.handleError<LabelInfo>('getLabelInfo', {})));
  }
}
