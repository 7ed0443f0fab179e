// Excludes words in which 药 doesn't mean a medicine to take, such as 山药 (yam), 芍药 (peony), 火药 (gunpowder),
// 医药 (the industry), 药店 (a workplace) and 后悔药 (a cure for regret).
const MEDICINE =
  '(?<![山芍农火医毒悔救解炸制])药(?![店膳学企厂业妆房铺科材]|剂?师|可救)|胰岛素|激素|抗生素|布洛芬|头孢|阿司匹林'
const TREATMENT = new RegExp(
  `${MEDICINE}|治疗(?!师)|[化放]疗|手术|开刀|透析|输血|疫苗|打针|就医|看医生|急诊|去医院|住院`,
)

/** Whether a question is about medical treatment, where following a random result could do harm. */
export const asksAboutTreatment = (text: string) => TREATMENT.test(text.replace(/\s/g, ''))
