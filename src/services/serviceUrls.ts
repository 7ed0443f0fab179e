/**
 * URLs of all outside services. An empty one means that there is no public server: the feature that needs it is then
 * off, or uses a fallback.
 */
export const SERVICE_URLS = {
  /** Origin of the server with new versions of the phone application. */
  updates: '',
  /** OpenAI-compatible chat completions of the first built-in model. Users can change it in the settings. */
  kimi: 'https://api.moonshot.cn/v1/chat/completions',
  /** Origin of the Gemini API. Users can change it in the settings. */
  gemini: 'https://generativelanguage.googleapis.com',
  /** Origin of an image service that generates the face of a tarot card from its id. */
  cardFaces: '',
  /** Origin of the server with the music for meditation. If empty, the application plays its bundled copies. */
  meditationMusic: '',
  /** Origin of the pages with shared growth reports, whose links are copied where there is no share sheet. */
  growthShare: '',
  /** Sources of the advice on diet and cancer. */
  whoOnMeat:
    'https://www.who.int/news-room/questions-and-answers/item/cancer-carcinogenicity-of-the-consumption-of-red-meat-and-processed-meat',
  wcrfOnMeat: 'https://www.wcrf.org/research-policy/evidence-for-our-recommendations/limit-red-processed-meat/',
  aicrOnFoods: 'https://www.aicr.org/cancer-prevention/food-facts/',
  aicrOnDiet: 'https://www.aicr.org/cancer-prevention/recommendations/',
  acsOnDiet:
    'https://www.cancer.org/cancer/risk-prevention/diet-physical-activity/acs-guidelines-nutrition-physical-activity-cancer-prevention.html',
  /** Price service for Steam games, including the path `/v1/steam`. If empty, there are no regional prices. */
  steamPrices: '',
  steamStore: 'https://store.steampowered.com',
  steamCommunity: 'https://steamcommunity.com',
  steamImages: 'https://shared.akamai.steamstatic.com',
  steamDb: 'https://steamdb.info',
  steamSpy: 'https://steamspy.com',
  /** Relays (CORS proxies) for SteamSpy. The first takes the URL at `/raw?url=` and `/get?url=`, the second at `/?`. */
  firstRelay: '',
  secondRelay: '',
} as const
