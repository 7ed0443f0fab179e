// 山药 is food, and who speaks of 火药味 doesn't ask about a medicine.
const MEDICINE = '(?:(?<![山火])药(?!店)|胰岛素|治疗)'
const USE_OR_CHANGE = '(?:[吃打用减少加量停断换戒]|放弃)'
const TREATMENT = new RegExp(
  `${MEDICINE}.{0,6}${USE_OR_CHANGE}|${USE_OR_CHANGE}.{0,6}${MEDICINE}|[化放]疗|手术|开刀|透析|输血|疫苗|就医|去医院|住院`,
)

/** Whether a question is about a medical treatment: what chance says of it may be followed, and do harm. */
export const asksAboutTreatment = (text: string) => TREATMENT.test(text.replace(/\s/g, ''))
