// Not every 药 is a medicine: 山药 and 药膳 are food, 芍药 is a flower, 农药 is for the fields, 火药 for quarrels, 医药 for
// the stock exchange, 药店 and 药学 are a trade, and nobody sells 后悔药.
const MEDICINE =
  '(?<![山芍农火医毒悔救解炸制])药(?![店膳学企厂业妆房铺科材]|剂?师|可救)|胰岛素|激素|抗生素|布洛芬|头孢|阿司匹林'
const TREATMENT = new RegExp(
  `${MEDICINE}|治疗(?!师)|[化放]疗|手术|开刀|透析|输血|疫苗|打针|就医|看医生|急诊|去医院|住院`,
)

/** Whether a question is about a medical treatment: what chance says of it may be followed, and do harm. */
export const asksAboutTreatment = (text: string) => TREATMENT.test(text.replace(/\s/g, ''))
