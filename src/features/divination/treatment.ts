const TREATMENT =
  /[停断减换戒].{0,4}(?:药(?!店)|胰岛素)|不[吃打用].{0,4}(?:药|胰岛素)|(?:药|胰岛素).{0,5}(?:停|不[吃打用])|(?:该|要|能|想)[吃用].{0,4}药|[化放]疗|手术|开刀|透析|输血|疫苗|就医|去医院|住院/

/** Whether a question is about a medical treatment: what chance says of it may be followed, and do harm. */
export const asksAboutTreatment = (text: string) => TREATMENT.test(text.replace(/\s/g, ''))
