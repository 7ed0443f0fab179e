/** How prompts name a person's gender. */
export const nameGender = (gender: string | undefined) => (gender === 'male' ? '男' : '女')
