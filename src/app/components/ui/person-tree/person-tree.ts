import { mapPersonUnshift } from '@app/services/organisation-tree';
import { OrgUserNode } from '@app/services/task';

/** Any other type is a department. */
export enum OrgType {
  Company = 1,
  Person = 3,
}

export interface PersonNode extends OrgUserNode {
  children?: PersonNode[];
  /** Ticked. */
  deleted?: boolean;
  /** Some of its children are ticked. */
  halfSelect?: boolean;
  /** What lies below it is folded away. */
  show?: boolean;
}

/** A project's organisation, whose people are chosen one by one or by the unit. */
export class PersonTree {
  /** The units at the top. */
  readonly users: PersonNode[];
  readonly listLength: number;
  private readonly parents = new Map<PersonNode, PersonNode>();
  /** In the order in which they were ticked. Who belongs to two units has a node in each. */
  private readonly ticked = new Set<PersonNode>();

  /** The units above the people chosen before bear no mark until something below them changes. */
  constructor(rows: PersonNode[], chosen: number[]) {
    this.users = mapPersonUnshift(rows);
    for (const unit of rows) unit.children?.forEach((child) => this.parents.set(child, unit));
    const people = rows.filter(({ orgType }) => orgType === OrgType.Person);
    this.listLength = people.length;
    for (const id of chosen) {
      for (const person of people) if (person.id === id) this.mark(person, true);
    }
  }

  /** The chosen people, each once. */
  get selected(): PersonNode[] {
    return [...new Map([...this.ticked].map((person) => [person.id, person])).values()];
  }

  /** Turns a tick over, with all below it. */
  checkDepartment(node: PersonNode): void {
    this.spread(node, !node.deleted);
    this.follow(this.parents.get(node));
  }

  private spread(node: PersonNode, ticked: boolean): void {
    this.mark(node, ticked);
    node.children?.forEach((child) => this.spread(child, ticked));
  }

  private mark(node: PersonNode, ticked: boolean): void {
    node.deleted = ticked;
    node.halfSelect = false;
    if (node.orgType !== OrgType.Person) return;
    if (ticked) this.ticked.add(node);
    else this.ticked.delete(node);
  }

  /** A unit takes over what all its children have in common; while they differ it keeps its own tick. */
  private follow(unit?: PersonNode): void {
    if (!unit) return;
    const { children = [], deleted = false } = unit;
    const count = children.filter((child) => child.deleted).length;
    unit.halfSelect = count > 0 && count < children.length;
    unit.deleted = unit.halfSelect ? deleted : count > 0;
    if (unit.deleted !== deleted) this.follow(this.parents.get(unit));
  }
}
