// 山药 and 药膳 are food, 芍药 is a flower, 农药 is for the fields, 火药 for quarrels, and 医药 for the stock exchange.
const MEDICINE = '(?<![山芍农火医毒悔救解炸制])药(?![店膳学企师厂业妆房铺科]|可救)|胰岛素|治疗(?!师)'
const TREATMENT = new RegExp(`${MEDICINE}|[化放]疗|手术|开刀|透析|输血|疫苗|就医|去医院|住院`)

/** Whether a question is about a medical treatment: what chance says of it may be followed, and do harm. */
export const asksAboutTreatment = (text: string) => TREATMENT.test(text.replace(/\s/g, ''))
