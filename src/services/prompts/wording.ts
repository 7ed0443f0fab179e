const GENDERS: Readonly<Record<string, string>> = { male: '男', female: '女' }

/** How prompts name a person's gender. */
export const nameGender = (gender: string | undefined, otherwise = '女') => GENDERS[gender ?? ''] ?? otherwise
