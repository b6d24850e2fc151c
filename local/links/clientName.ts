/** Names as address books hold them: of many alphabets, and some no names at all. */
const SPECIAL = ['张三', '戚雨', '123', 'Mike', 'anna', '单晓峰', '欧阳娜娜', '曾国华', '😀小美', '区志强'];
const FAMILIES = [...'安白陈丁方高何江孔李马倪潘秦任沈唐吴徐杨周'];
const GIVEN = ['伟', '静怡', '建国', '雪', '子轩', '秀兰', '一鸣'];

export const clientName = (place: number): string =>
  SPECIAL[place] ??
  FAMILIES[place % FAMILIES.length] + GIVEN[Math.floor(place / FAMILIES.length) % GIVEN.length];
