import { paged, type Call, type Routes } from '../routes';
import { photosOffCode } from '../site/people';

export const project: Routes = {
  'GET /project/findByPassProjectList': ({ site, user }) => {
    const ids = site.members.where({ userId: user.id }).map(({ projectId }) => projectId);
    return { listObj: ids.map((id) => site.projects.get(id)) };
  },

  '/project/orgUser/updateUserProject': ({ site, user, projectId }) => {
    if (projectId) site.accounts.change(user.id, { projectId });
    return {};
  },

  '/project/orgUser/findByOrgUserProjectPermission': ({ site, user, projectId }) => {
    const [member] = site.members.where({ userId: user.id, projectId });
    const codes = site.roles.get(member?.roleId)?.permissions ?? [];
    return { object: site.projects.get(projectId)?.photosOff ? [...codes, photosOffCode] : codes };
  },

  '/project/findById': ({ site, body, projectId }: Call<{ id?: number }>) => ({ obj: site.projects.get(body.id ?? projectId) }),

  '/project/building/findByProjectList': ({ site, projectId, body }: Call<object>) => {
    const { listObj: list, totalCount } = paged(site.buildings.where({ projectId }), body);
    return { object: { list, totalCount } };
  },

  '/project/building/findBuildingFloor': ({ site, projectId, body }: Call<{ id: number }>) => ({
    listObj: site.floors.where({ buildingId: body.id, projectId }),
  }),
};
