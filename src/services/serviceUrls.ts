/**
 * The addresses of outside services, all in one place. An empty one stands for a service without a public address: the
 * function that needs it is then off.
 */
export const SERVICE_URLS = {
  /** Scheme and host of the server that publishes new versions of the phone application. */
  updates: '',
  /** OpenAI-compatible chat completions of the first built-in model; the settings can name another. */
  kimi: 'https://api.moonshot.cn/v1/chat/completions',
  /** Scheme and host of the Gemini API; the settings can name another. */
  gemini: 'https://generativelanguage.googleapis.com',
  /** Scheme and host of the image service that draws a card's face from its id; without it the cards are drawn here. */
  cardFaces: '',
  /** Scheme and host of the server with the music for meditation; without it the application plays its own copies. */
  meditationMusic: '',
  /** Where shared growth insights are shown, without a slash at its end; without it no link to them is copied. */
  growthShare: '',
  /** Public pages that the advice on eating and cancer rests on. */
  whoOnMeat:
    'https://www.who.int/news-room/questions-and-answers/item/cancer-carcinogenicity-of-the-consumption-of-red-meat-and-processed-meat',
  wcrfOnMeat: 'https://www.wcrf.org/research-policy/evidence-for-our-recommendations/limit-red-processed-meat/',
  aicrOnFoods: 'https://www.aicr.org/cancer-prevention/food-facts/',
  aicrOnDiet: 'https://www.aicr.org/cancer-prevention/recommendations/',
  acsOnDiet:
    'https://www.cancer.org/cancer/risk-prevention/diet-physical-activity/acs-guidelines-nutrition-physical-activity-cancer-prevention.html',
  /** The price service for Steam games, up to the path `/v1/steam`; without it no regional prices come. */
  steamPrices: '',
  steamStore: 'https://store.steampowered.com',
  steamCommunity: 'https://steamcommunity.com',
  /** Pictures of Steam games. */
  steamImages: 'https://shared.akamai.steamstatic.com',
  steamDb: 'https://steamdb.info',
  steamSpy: 'https://steamspy.com',
  /** Relays for pages that may not read the statistics themselves: one with the paths `/raw` and `/get`, one without. */
  firstRelay: '',
  secondRelay: '',
} as const
