/*
 * Fills the site with roles, users, accounts and project memberships, and answers permission
 * checks from them. `addPeople` stores the roles first, because `join` finds a role by its
 * position in that table, then creates the users and joins them to projects. Projects and their
 * departments must exist before that; `addOrganisation` creates the departments. `hasPermission`
 * goes from user and project to the membership, its role and that role's codes.
 */
import type { Row } from './table';
import type { Site } from './site';

export interface User extends Row {
  loginName: string;
  userName: string;
  phone: string;
  headPortrait: string;
  themeImgUrl: string;
  socketId: string;
}

/** Private data of a user, which replies must not contain. */
export interface Account extends Row {
  password: string;
  /** Lifetime of access tokens. */
  tokenMinutes: number;
  /** Linked WeChat account. */
  openid?: string;
  /** Last selected project. */
  projectId?: number;
  /** Last viewed floor plan. */
  appTaskId?: number;
  appTaskParentId?: number;
  appBuildingFloorId?: number;
}

export interface Role extends Row {
  roleName: string;
  permissions: string[];
}

/** A company (`orgType` 2) or department (3). */
export interface OrgUnit extends Row {
  projectId: number;
  parentId: number;
  orgName: string;
  orgType: number;
}

/** Membership of a user in a project. Its ID is called `orgUserId` in requests. */
export interface Member extends Row {
  projectId: number;
  userId: number;
  roleId: number;
  /** Additional roles, which give no permissions. */
  otherRoleIds?: number[];
  orgId: number;
}

const viewCodes = [
  'fire_manage_view',
  'smoke_manage_view',
  'hydrant_manage_view',
  'water_gage_manage_view',
  'waterImmersion_manage_view',
  'vesa_manage_view',
  'linkage_manage_view',
  'fireEye_manage_view',
  'task_manage_view',
];

const editCodes = [
  'device_manage_edit',
  'device_manage_register',
  'faultrepair_manage_edit',
  'task_manage_edit',
  'smoke_manage_edit',
  'hydrant_manage_edit',
  'hydrant_manage_edit_value',
  'water_gage_manage_edit',
  'water_gage_manage_edit_value',
  'waterImmersion_manage_edit',
  'linkage_manage_edit',
  'fireEye_manage_edit',
  'electrical_fire_edit',
  'background_map_edit',
];

/** Permission code that turns photos off. It is set per project, not per user. */
export const photosOffCode = 'photo_graph_manage_edit';

/**
 * The order matters: accounts and `addPeople` refer to roles by index, and `departmentOfRole` has
 * one entry per role in the same order. Inserting a role in the middle would shift them.
 */
const roles = [
  { roleName: '项目经理', permissions: [...viewCodes, ...editCodes] },
  { roleName: '审核员', permissions: [...viewCodes, 'faultrepair_manage_edit'] },
  { roleName: '巡查员', permissions: ['water_gage_manage_view', 'smoke_manage_view', 'device_manage_register'] },
  { roleName: '维保技师', permissions: [...viewCodes, 'device_manage_edit', 'device_manage_register'] },
  { roleName: '值班员', permissions: viewCodes },
];

const departments = ['项目管理部', '消防巡查组', '维保技术组', '消防控制室'];
/**
 * Index into `departments` for each role index: role 2 maps to 1, the second department.
 */
const departmentOfRole = [0, 0, 1, 2, 3];

/** Accounts for signing in during development. */
export const accounts = [
  { loginName: 'manager', userName: '陈志远', phone: '13800001001', role: 0, note: '项目经理，拥有全部权限' },
  { loginName: 'inspector', userName: '李建国', phone: '13800001002', role: 2, note: '巡查员，权限较少' },
  { loginName: 'reviewer', userName: '王雪梅', phone: '13800001003', role: 1, note: '审核员' },
  {
    loginName: 'renewal',
    userName: '赵晓峰',
    phone: '13800001004',
    role: 0,
    note: '项目经理，访问令牌每分钟过期',
    tokenMinutes: 1,
  },
];

export const firstPassword = 'qorvane1';

const surnames = '张刘杨黄周吴徐孙马朱胡郭何林高罗郑梁谢宋唐许韩冯邓曹彭曾'.split('');
const givenNames = ['伟', '国强', '丽华', '建军', '海燕', '志刚', '俊杰', '秀兰', '鹏飞', '晓东', '文斌', '玉梅', '永强', '佳怡'];

export function addPeople(site: Site): void {
  for (const role of roles) site.roles.add(role);
  for (const { role, tokenMinutes = 120, loginName, userName, phone } of accounts) {
    join(site, addUser(site, { loginName, userName, phone }, tokenMinutes), role, site.projects.all);
  }
  surnames.forEach((surname, index) => {
    // Steps of 5 through 14 given names visit each one before any repeats, as 5 and 14 share no
    // factor.
    const userName = surname + givenNames[(index * 5) % givenNames.length];
    const person = { loginName: `staff${index + 1}`, userName, phone: `138000020${String(index).padStart(2, '0')}` };
    // Gives roles 1 to 4, never 0, and puts every fifth person in the second project. Index 5 gets
    // role 2 (1 + 5 % 4) and project 1; index 7 gets role 4 and project 0.
    join(site, addUser(site, person, 120), 1 + (index % 4), [site.projects.all[index % 5 ? 0 : 1]]);
  });
}

function addUser(site: Site, person: Pick<User, 'loginName' | 'userName' | 'phone'>, tokenMinutes: number): User {
  const user = site.users.add({
    ...person,
    headPortrait: `{files}/portrait/${person.loginName}.svg`,
    themeImgUrl: '',
    socketId: '',
  });
  // The socket ID contains the user's ID, which is known only after the record has been added.
  site.users.change(user.id, { socketId: `s${user.id}` });
  site.accounts.add({ id: user.id, password: firstPassword, tokenMinutes, openid: `openid-${person.loginName}` });
  return user;
}

function join(site: Site, user: User, role: number, projects: { id: number }[]): void {
  for (const project of projects) {
    // Works by position, so departments must be stored in the order of `departments`.
    const unit = site.orgUnits.where({ projectId: project.id, orgType: 3 })[departmentOfRole[role]];
    const [dutyRole] = site.roles.where({ roleName: '值班员' });
    // Users whose ID is divisible by 3 also get the duty role, unless it is already their main
    // role (index 4).
    const otherRoleIds = role < 4 && user.id % 3 === 0 ? [dutyRole.id] : [];
    site.members.add({ projectId: project.id, userId: user.id, roleId: site.roles.all[role].id, otherRoleIds, orgId: unit.id });
  }
}

/**
 * Checks the role of the first membership found for this user and project. If no role is found,
 * the answer is false.
 */
export function hasPermission(site: Site, userId: number, projectId: number, code: string): boolean {
  const [member] = site.members.where({ userId, projectId });
  return site.roles.get(member?.roleId)?.permissions.includes(code) ?? false;
}

/**
 * Stores the company first, because its new ID becomes the parent of the departments.
 */
export function addOrganisation(site: Site, projectId: number, company: string): void {
  const top = site.orgUnits.add({ projectId, parentId: 0, orgName: company, orgType: 2 });
  for (const orgName of departments) site.orgUnits.add({ projectId, parentId: top.id, orgName, orgType: 3 });
}
