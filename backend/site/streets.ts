/** Street names on the map: `streets` follow the river, `crossStreets` cross it. */
export const streets = ['滨江大道', '云麓路', '星河东路', '听涛街', '望海路'];
export const crossStreets = ['文昌街', '朝阳街', '青石巷', '公园路', '港湾街', '学府路'];
