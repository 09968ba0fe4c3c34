/*
 * Answers questions about projects, their buildings and floors, and their people, and stores what
 * a user has selected. Most routes query the site by project and reduce rows to named fields
 * before replying. The organization tree is assembled from two sources, units and members, which
 * are brought into a common row shape. The selection is kept in the user's account, where a
 * project and a floor plan can be saved independently.
 */
import { includesText, needs, page, pick, type Call, type Paging, type Routes } from '../routes';
import { photosOffCode, type Account } from '../site/people';
import type { Building } from '../site/places';
import type { Site } from '../site/site';

type PlanChoice = Pick<Account, 'appTaskId' | 'appTaskParentId' | 'appBuildingFloorId'>;

/**
 * The name is repeated as `orgName` so that people fit into the same tree rows as units. The user
 * must exist, because destructuring undefined would throw.
 */
function nameOf(site: Site, userId: number) {
  const { userName, phone } = site.users.get(userId)!;
  return { orgName: userName, userName, phone };
}

/** The fields of a project in replies. */
export const projectFields = 'id projectName isNfcCheck';

/** The app expects a building's coordinates in degrees. They are stored in 1/100000 degree. */
const describeBuilding = (building: Building, fields: string) =>
  pick({ ...building, lng: building.lng / 100000, lat: building.lat / 100000 }, fields);

const floorFields = 'id floorName';

export const project: Routes = {
  'GET /project/findByPassProjectList': ({ site, user }) => {
    const ids = site.members.where({ userId: user.id }).map(({ projectId }) => projectId);
    return { listObj: ids.map((id) => pick(site.projects.get(id)!, projectFields)) };
  },

  /** Saves the selected project, or the floor plan that the user is viewing. */
  '/project/orgUser/updateUserProject': needs(
    (body) => (body.appTaskId ? 'id appTaskId appTaskParentId' : 'projectId'),
    ({ site, user, projectId, body }: Call<PlanChoice>) => {
      const { appTaskId, appTaskParentId, appBuildingFloorId } = body;
      // The two saves are independent: choosing a project leaves the stored floor plan alone, and
      // a request without a project keeps the current one.
      if (projectId) site.accounts.change(user.id, { projectId });
      if (appTaskId) site.accounts.change(user.id, { appTaskId, appTaskParentId, appBuildingFloorId });
      return {};
    },
  ),

  '/project/orgUser/findByOrgUserProjectPermission': ({ site, user, projectId }) => {
    // A user who isn't a member has no role and therefore gets an empty list of codes.
    const [member] = site.members.where({ userId: user.id, projectId });
    const codes = site.roles.get(member?.roleId)?.permissions ?? [];
    // The extra code goes into a new array, because pushing it would change the role's stored
    // permissions for everybody with that role.
    return { object: site.projects.get(projectId)?.photosOff ? [...codes, photosOffCode] : codes };
  },

  /**
   * `orgType`: 1 company, 2 department, 3 person. A search also returns the departments and companies of the people
   * found.
   */
  '/project/orgUser/findOrgUserTree': ({ site, projectId, body }: Call<{ name?: string }>) => {
    const units = site.orgUnits.where({ projectId });
    // People match by their own name, by the name of their unit, or by a phone number that is
    // equal in full.
    const people = site.members
      .where({ projectId })
      .map(({ id, orgId: parentId, userId }) => ({ id, parentId, orgType: 3, userId, ...nameOf(site, userId) }))
      .filter(
        ({ parentId, orgName, phone }) =>
          [orgName, site.orgUnits.get(parentId)?.orgName].some((name) => includesText(name, body.name)) || phone === body.name,
      );
    // The tree is built upwards from the people found, so the order of these steps matters. If a
    // person has parent 12 and unit 12 has parent 3, this line keeps department 12 and the next
    // keeps company 3. Units without a parent are not departments.
    const departments = units.filter(({ id, parentId }) => parentId && people.some((person) => person.parentId === id));
    const companies = units.filter(({ id }) => departments.some(({ parentId }) => parentId === id));
    // The level is set by the list a unit ended up in, not read from the unit.
    const list = (rows: typeof units, orgType: number) =>
      rows.map(({ id, parentId, orgName }) => ({ id, parentId, orgName, orgType }));
    // The phone number served only for the search and is left out of the reply.
    const persons = people.map((person) => pick(person, 'id parentId orgName orgType userName userId'));
    return { listObj: [...list(companies, 1), ...list(departments, 2), ...persons] };
  },

  '/project/findById': ({ site, body }: Call<{ id: number }>) => {
    const found = site.projects.get(body.id);
    return found ? { obj: pick(found, projectFields) } : { status: 220 };
  },

  '/project/building/findByProjectList': ({ site, projectId, body }: Call<Paging>) => {
    const buildings = page(site.buildings.where({ projectId }), body);
    return { object: { list: buildings.map((building) => describeBuilding(building, 'id buildingName lng lat')) } };
  },

  '/project/building/findByBuilding': ({ site, body }: Call<{ id: number }>) => {
    const building = site.buildings.get(body.id);
    if (!building) return { status: 220, msg: '建筑物不存在' };
    // `lng` and `lat` are converted on the way out: a stored latitude of 3990000 is sent as 39.9.
    const details = 'acreage upstairsFloor undergroundFloor height address lat province city district';
    const floors = site.floors.where({ buildingId: building.id });
    return {
      object: { building: describeBuilding(building, details), buildingFloors: floors.map((floor) => pick(floor, floorFields)) },
    };
  },

  '/project/building/findBuildingFloor': ({ site, projectId, body }: Call<{ id: number }>) => ({
    listObj: site.floors.where({ buildingId: body.id, projectId }).map((floor) => pick(floor, floorFields)),
  }),

  '/project/findProjectStatistics': ({ site, body }: Call<{ id: number }>) => {
    // Counts the project named in the body, not the one of the call. Without buildings the acreage
    // sum is 0.
    const buildings = site.buildings.where({ projectId: body.id });
    return {
      obj: {
        buildingCount: buildings.length,
        orgUserCount: site.members.where({ projectId: body.id }).length,
        buildingSumAcreage: buildings.reduce((sum, { acreage }) => sum + acreage, 0),
      },
    };
  },

  '/project/organization/findByDepartmentTree': ({ site, projectId }) => ({
    listObj: site.orgUnits.where({ projectId }).map((unit) => pick(unit, 'id parentId orgName orgType')),
  }),
};
