/*
 * Builds an HTML page of QR codes from the site's current data. The query selects a project or a
 * floor, whose records are first turned into labels and then into figures, with one section for
 * each check point and its devices. The navigation links to the same page with other queries.
 * Codes contain addresses that start with the origin of the request, so they lead back to the host
 * under which the page was opened.
 */
import { renderSVG } from 'uqr';
import type { CheckPoint, Floor } from './site/places';
import type { Site } from './site/site';

/**
 * `text` is the content of the QR code; `name` and `note` are printed below it.
 */
interface Label {
  name: string;
  note: string;
  text: string;
  /** Labels of the devices at this check point. */
  parts?: Label[];
}

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
/**
 * Replaces all signs in one pass, so the `&` of a new `&lt;` is not escaped again.
 */
const escape = (text: string) => text.replace(/[&<>"]/g, (sign) => escapes[sign]);

const style = `
  * { box-sizing: border-box; }
  body { margin: 0 auto; max-width: 1000px; padding: 24px; color: #1f2329; font: 14px/1.5 'PingFang SC', 'Noto Sans CJK SC', sans-serif; }
  nav p { display: flex; flex-wrap: wrap; gap: 4px 12px; margin: 6px 0; }
  nav b { min-width: 7em; }
  nav .project { margin-top: 16px; font-size: 16px; }
  a { color: #d93a23; }
  a[aria-current] { color: inherit; font-weight: 600; text-decoration: none; }
  h1 { margin: 24px 0 12px; font-size: 20px; }
  main { display: flex; flex-wrap: wrap; gap: 12px; }
  section { display: flex; flex-wrap: wrap; gap: 12px; padding: 12px; border: 1px solid #d5d8de; border-radius: 8px; break-inside: avoid; }
  figure { width: 104px; margin: 0; font-size: 11px; text-align: center; overflow-wrap: anywhere; }
  figure:first-child { width: 176px; font-size: 14px; }
  small { display: block; color: #6b7280; }
  svg { display: block; width: 100%; }
  @media print { nav { display: none; } body { max-width: none; padding: 0; } h1 { margin-top: 0; } }`;

/**
 * HTML page with the QR codes of one floor, or with a project's labels that no check point uses. It can be printed or
 * scanned from the screen.
 */
export function labelsPage(site: Site, address: URL): string {
  // A project takes precedence over a floor if the query names both.
  const project = site.projects.get(address.searchParams.get('project'));
  // Falls back to the first floor, so the page also works without a query.
  const floor = site.floors.get(address.searchParams.get('floor')) ?? site.floors.all[0];
  const title = project ? `${project.projectName} 其他标签` : floorTitle(site, floor);
  const labels = project ? unusedLabels(site, project.id, address.origin) : floorLabels(site, floor, address.origin);
  return `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${escape(title)}</title>
<style>${style}</style>
<nav>${navigation(site, project ? `project=${project.id}` : `floor=${floor.id}`)}</nav>
<h1>${escape(title)}</h1>
<main>
${labels.map(({ parts = [], ...label }) => `<section>${[label, ...parts].map(figure).join('')}</section>`).join('\n')}
</main>
</html>`;
}

/**
 * `current` must have the same form as the links' queries, such as `floor=3`, because the current
 * link is found by comparing the strings.
 */
function navigation(site: Site, current: string): string {
  const link = (query: string, text: string) =>
    `<a href="?${query}"${query === current ? ' aria-current="page"' : ''}>${escape(text)}</a>`;
  // Escapes the name but not the links, which are already markup.
  const line = (name: string, links: string[], kind = '') => `<p class="${kind}"><b>${escape(name)}</b>${links.join('')}</p>`;
  return site.projects.all
    .flatMap(({ id, projectName }) => [
      line(projectName, [link(`project=${id}`, '其他标签')], 'project'),
      ...site.buildings.where({ projectId: id }).map(({ id: buildingId, buildingName }) =>
        line(
          buildingName,
          site.floors.where({ buildingId }).map((floor) => link(`floor=${floor.id}`, floor.floorName)),
        ),
      ),
    ])
    .join('\n');
}

function floorTitle(site: Site, { buildingId, floorName }: Floor): string {
  return `${site.buildings.get(buildingId)?.buildingName} ${floorName}`;
}

/**
 * Devices become parts of their check point's label, so they share its section and stay together
 * in print.
 */
function floorLabels(site: Site, { id }: Floor, origin: string): Label[] {
  const ofPoint = ({ id: checkPointId, pointName, pointLocation, qrNo }: CheckPoint): Label => ({
    name: pointName,
    note: `${pointLocation} ${qrNo}`,
    text: `${origin}/qrcode/${qrNo}`,
    parts: site.devices
      .where({ checkPointId })
      .map((device) => ({ name: device.deviceName, note: device.qrNo, text: `${origin}/qrcode/${device.qrNo}` })),
  });
  return site.checkPoints.where({ buildingFloorId: id }).map(ofPoint);
}

/**
 * Combines the project's unregistered labels with the product labels and a login code, which are
 * the same for all projects.
 */
function unusedLabels(site: Site, projectId: number, origin: string): Label[] {
  return [
    ...site.labels.where({ projectId }).map(({ qrNo }) => ({ name: '未登记', note: qrNo, text: `${origin}/qrcode/${qrNo}` })),
    ...site.products.all.map(({ code, deptName }) => ({
      name: '产品认证标签',
      note: `${deptName} ${code}`,
      text: `${origin}/lableFind.jsp?code=${code}`,
    })),
    { name: '电脑端登录', note: '', text: `${origin}/loginUpQrCodeLoginInfo?uuid=1` },
  ];
}

/**
 * The SVG is inserted as markup, while the texts are escaped. The border keeps a blank margin of
 * three modules around the code, which helps scanners to find it.
 */
function figure({ name, note, text }: Label): string {
  const code = renderSVG(text, { ecc: 'M', border: 3 });
  return `<figure>${code}${escape(name)}<small>${escape(note)}</small></figure>`;
}
