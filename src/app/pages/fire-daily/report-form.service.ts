import { HttpBackend, HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, timeout } from 'rxjs';
import { BackendService } from '@app/services/request/backend.service';
import { requestTimeout } from '@app/services/request/http-options';
import { Paging, list, page, record } from '@app/services/request/readers';
import { undefinedToNulls } from '@app/services/request/reply-envelope';
import { environment } from '../../../environments/environment';
import { People, ReportText, ReportTitle, StoredText } from './daily-report';

export interface StoredReport {
  reportFrom?: Partial<People>;
  reportFromRecordList?: StoredText[];
  reportFromTitleList?: ReportTitle[];
}

/** A report to be saved. The backend files it under the current day. */
export interface ReportForm extends People {
  weather: string;
  reportFromRecordList: ReportText[];
}

interface Weather {
  data?: { weather?: { content?: { today?: { temp?: string; condition?: string } } } };
}

/** Requests for the daily reports of the maintenance staff. */
@Injectable({ providedIn: 'root' })
export class ReportFormService extends BackendService {
  /** Emits the days that have a report. */
  readonly FilledTimeData = this.operation(
    'baseUrl7',
    '/from/findReportFromDate/{projectId}',
    list<{ createTime: string }, void>(),
  );
  readonly viewTitleData = this.operation('baseUrl7', '/title/findReportFromTitleList/{projectId}', page<ReportTitle>());
  readonly formItemData = this.operation(
    'baseUrl7',
    '/from/findReportFromList/{projectId}',
    record<StoredReport, { createTime?: string }>(),
  );
  readonly addFormData = this.order<ReportForm>('baseUrl7', '/from/saveReportFrom/{projectId}', {
    body: undefinedToNulls,
  });
  /** Bypasses the interceptors, so that the weather service does not receive the access token. */
  private readonly plain = new HttpClient(inject(HttpBackend));

  /** Emits today's temperature and weather, separated by "/". Unknown parts are empty. */
  wetherData(): Observable<string> {
    return this.plain.get<Weather>(environment.weatherUrl).pipe(
      timeout(requestTimeout),
      map(({ data }) => data?.weather?.content?.today),
      catchError(() => of(undefined)),
      map((today) => `${today?.temp ?? ''}/${today?.condition ?? ''}`),
    );
  }
}

export const allRows: Paging = { pageSize: 0, pageIndex: 1 };
