/**
 * The addresses of outside services, all in one place. An empty one stands for a service without a public address: the
 * function that needs it is then off.
 */
export const ADDRESSES = {
  /** Scheme and host of the server that publishes new versions of the phone application. */
  updates: '',
  /** OpenAI-compatible chat completions of the first built-in model; the settings can name another. */
  kimi: 'https://api.moonshot.cn/v1/chat/completions',
  /** Scheme and host of the Gemini API; the settings can name another. */
  gemini: 'https://generativelanguage.googleapis.com',
} as const
