/*
 * Holds the backend's data in memory: one `Table` per kind of record, filled when a `Site` is
 * constructed. The seeding functions receive the half-built site, read tables filled before them
 * and write their own, so their order matters. They share one random generator with a fixed seed.
 * Once built, the site also resolves locations, finds tables by name and issues QR numbers.
 */
import { addCatalogue, type CheckItem, type DeviceType, type FaultType } from './catalogue';
import type { CheckRecord } from './check-records';
import { addContent, type AppVersion, type Feedback, type Info } from './content';
import { addPeople, type Account, type Member, type OrgUnit, type Role, type User } from './people';
import { addPlantRoom } from './plant-room';
import { addPlaces, type Building, type CheckPoint, type Device, type Floor, type Label, type Project } from './places';
import { addDailyReports, type DailyReport, type ReportText, type ReportTitle } from './daily-reports';
import { addDutyRecords, type DutyRecord, type FaultLevels } from './duty';
import { addMessages, type Message, type MutedKind } from './messages';
import { addHome, type AppChoice, type BackgroundMap } from './home';
import { addProducts, type CertifiedProduct } from './products';
import { addRepairs, type RepairOrder } from './repairs';
import { addEstate } from './estate';
import { addMonitoring } from './monitoring/history';
import type { ExceptionType, Handling, Link, RangeChange, Sensor, SensorEvent } from './monitoring/records';
import { addTasks, type Task, type TaskPoint } from './tasks';
import { addWorkshop } from './workshop';
import { Random } from './random';
import { Table, type Row } from './table';

/** All data of the backend. IDs are unique across most tables, so that a request with the wrong ID finds nothing. */
export class Site {
  /**
   * Shared by the seeding functions, so an extra draw in one of them shifts the values drawn after
   * it.
   */
  readonly random = new Random(20240607);

  /**
   * The first argument is the first ID, the others name the fields with an index. A search is fast
   * only if its filter has a value for `id` or such a field; otherwise it goes through all rows.
   */
  readonly projects = new Table<Project>(11);
  readonly buildings = new Table<Building>(101, 'projectId');
  readonly floors = new Table<Floor>(1001, 'buildingId');
  readonly checkPoints = new Table<CheckPoint>(20001, 'buildingFloorId', 'projectId');
  readonly labels = new Table<Label>(90001);
  readonly devices = new Table<Device>(50001, 'checkPointId', 'buildingId', 'projectId');

  readonly deviceTypes = new Table<DeviceType>(301, 'deviceName');
  readonly faultTypes = new Table<FaultType>(3001, 'deviceTypeId');
  readonly checkItems = new Table<CheckItem>(4001, 'deviceTypeId');

  readonly users = new Table<User>(501);
  /**
   * Starts at the same ID as `users`, so an ID from 501 on can exist in both tables.
   */
  readonly accounts = new Table<Account>(501);
  readonly roles = new Table<Role>(701);
  readonly orgUnits = new Table<OrgUnit>(801, 'projectId');
  readonly members = new Table<Member>(6001, 'userId');

  readonly infos = new Table<Info>(201, 'parentId');
  readonly versions = new Table<AppVersion>(1);
  readonly products = new Table<CertifiedProduct>(1);
  readonly feedback = new Table<Feedback>(1);

  /**
   * Published tasks and their work orders share this table; the index on `parentId` finds the work
   * orders of a task.
   */
  readonly tasks = new Table<Task>(7001, 'parentId');
  readonly taskPoints = new Table<TaskPoint>(100001, 'taskId');
  readonly checkRecords = new Table<CheckRecord>(300001, 'checkPointId', 'taskId');
  readonly repairOrders = new Table<RepairOrder>(8001);
  readonly dutyRecords = new Table<DutyRecord>(9001, 'projectId');
  readonly faultLevels = new Table<FaultLevels>(9501, 'projectId');
  readonly reportTitles = new Table<ReportTitle>(9601, 'projectId');
  readonly dailyReports = new Table<DailyReport>(9701, 'projectId');
  readonly reportTexts = new Table<ReportText>(400001, 'reportId');

  readonly sensors = new Table<Sensor>(30001, 'deviceId', 'family');
  readonly sensorEvents = new Table<SensorEvent>(1_000_001, 'sensorId', 'recoverStatus', 'family');
  readonly exceptionTypes = new Table<ExceptionType>(5001, 'family');
  readonly handlings = new Table<Handling>(2_000_001, 'eventId');
  readonly rangeChanges = new Table<RangeChange>(3_000_001, 'sensorId');
  readonly links = new Table<Link>(4_000_001, 'alarmId', 'deviceId');

  readonly messages = new Table<Message>(200001, 'userId');
  readonly mutedKinds = new Table<MutedKind>(1, 'userId');
  readonly appChoices = new Table<AppChoice>(1, 'userId');
  readonly backgroundMaps = new Table<BackgroundMap>(601, 'projectId');

  /**
   * Number of the last code issued; the first call of `nextQrNo` returns "AA0000004603".
   */
  private lastQrNo = 4602;

  /**
   * Field initialisers run first, so the tables already exist here. Catalogue, places and people
   * lead because tasks need buildings, check points and members, and repairs need devices, fault
   * types, check items and users.
   */
  constructor() {
    addCatalogue(this);
    addPlaces(this);
    addPeople(this);
    addTasks(this);
    addRepairs(this);
    addDutyRecords(this);
    addDailyReports(this);
    addContent(this);
    addProducts(this);
    addHome(this);
    addPlantRoom(this);
    addWorkshop(this);
    addEstate(this);
    addMonitoring(this);
    addMessages(this);
  }

  /** Location of a check point or device, under all field names that the services use. */
  placeOf(row: CheckPoint | Device) {
    // A device refers to its check point; a check point stands for itself. If the lookup fails,
    // the point's ID is undefined and its texts are '', while building and floor still come from
    // the row.
    const point = 'checkPointId' in row ? this.checkPoints.get(row.checkPointId) : row;
    const buildingName = this.buildings.get(row.buildingId)?.buildingName ?? '';
    const floorName = this.floors.get(row.buildingFloorId)?.floorName ?? '';
    return {
      checkPointId: point?.id,
      pointName: point?.pointName ?? '',
      pointQrNo: point?.qrNo ?? '',
      pointLocation: point?.pointLocation ?? '',
      buildingName,
      buildingNameDesc: buildingName,
      floorName,
      buildingFloorName: floorName,
      buildingFloorNameDesc: floorName,
    };
  }

  table(name: string): Table<Row> {
    // Only own fields count, so names such as "constructor" or "placeOf" give false. The
    // `instanceof` test then also turns down `random` and `lastQrNo`.
    const table: unknown = Object.hasOwn(this, name) && this[name as keyof this];
    if (!(table instanceof Table)) throw new Error(`No table "${name}"`);
    return table as Table<Row>;
  }

  nextQrNo(): string {
    return `AA${String(++this.lastQrNo).padStart(10, '0')}`;
  }
}
