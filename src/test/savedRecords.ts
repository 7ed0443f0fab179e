/**
 * Records as released versions save them, by store key. Each store has a full record and, if users can leave fields
 * out, a minimal one. Users have such records, so never add a new field to them: add another record that has it.
 * Fields that are computed while loading are missing here.
 */
// biome-ignore format: fields share lines, so that a record can be seen as a whole
export const SAVED_RECORDS: readonly (readonly [key: string, value: unknown])[] = [
  // --- the user -----------------------------------------------------------------------------------------------------
  ['userProfile', {
    nickname: '小满', realName: '周雨晴', gender: 'female', birthday: '1992-08-01', birthTime: '09:20', shichen: '巳时',
    solarTime: '09:15', bloodType: 'O型', birthPlace: { city: '杭州市', longitude: 120.15, latitude: 30.28 },
    residencePlace: { city: '南京市', longitude: 118.79, latitude: 32.06 }, zodiac: '狮子座', chineseZodiac: '猴',
    lunarDate: '壬申年 七月初三', mbti: 'INFP', mbtiIsOwn: true,
    nameScore: { totalScore: 86, scoreLevel: '优秀', tian: 9, ren: 19, di: 23, wai: 13, zong: 31, name: '周雨晴' },
    homeQuickActions: { order: ['habit', 'almanac'], visibleIds: ['habit'] }, ownedBadges: ['badge_agent_inspiration'],
    equippedBadgeId: 'badge_agent_inspiration', avatar: 'data:image/jpeg;base64,/9j/4AAQ',
    backgroundImage: 'data:image/jpeg;base64,/9j/4AAR',
    totemGuardian: {
      version: 1, animalId: 'eagle', plantId: 'lotus', dimensionScores: { traits: 60, emotions: 40, expectations: 70 },
      recommendedCrystals: ['lapis', 'clearQuartz'], symbolId: 'hexagram', answers: { q1: 'a' },
      lastUpdated: '2026-01-05T08:00:00.000Z', aiText: '先看远处。',
    },
    temperament: '粘液质', temperamentScores: { 粘液质: 14, 多血质: 8 }, enneagram: '9号', enneagramScores: { 4: 7, 9: 12 },
    bigFive: { scores: { O: 70, C: 55, E: 40, A: 80, N: 35 }, lastUpdated: '2026-01-05T08:00:00.000Z' },
    mentalAge: {
      age: 28, scores: { vitality: 70, responsibility: 65, stability: 60, cognition: 75, maturity: 68 },
      lastUpdated: '2026-01-05T08:00:00.000Z',
    },
    chakraStatus: { root: 50, sacral: 55, solar: 60, heart: 65, throat: 70, thirdEye: 75, crown: 80 },
    chakraOverallScore: 83, chakraLastUpdated: '2026-01-05T08:00:00.000Z',
    crystalAffinity: {
      crystalId: 'moonstone', feeling: '焦虑不安', firstSightCrystalId: 'garnet', aiReason: '你需要安静。',
      recommendedAt: '2026-01-05T08:00:00.000Z', source: 'test_ai',
    },
    bodyType: 'qixu', secondaryBodyType: 'yangxu', secondaryBodyTypeIsOwn: true,
    bodyTypeScores: { pinghe: 48, qixu: 66, yangxu: 58 }, bodyConstitutionScore: 66,
  }],
  ['userProfile', {
    nickname: '阿宁', birthday: '1992-08-01', birthTime: '', birthPlace: { city: '杭州市' },
    totemGuardian: {
      version: 1, animalId: 'eagle', plantId: 'lotus', dimensionScores: { traits: 60, emotions: 40, expectations: 70 },
      recommendedCrystals: ['lapis'], symbolId: 'hexagram', answers: {}, lastUpdated: '2026-01-05T08:00:00.000Z',
    },
    crystalAffinity: {
      crystalId: 'moonstone', feeling: '平静', recommendedAt: '2026-01-05T08:00:00.000Z', source: 'test_ai',
    },
  }],
  ['user_profiles', [
    {
      id: '1', name: '小满', realName: '周雨晴', score: 86, isActive: true, traits: ['总', '地', '人'],
      nameScore: { totalScore: 86, scoreLevel: '优秀', tian: 9, ren: 19, di: 23, wai: 13, zong: 31 },
    },
    { id: '2', name: '新用户 2', realName: '未设置', score: 60, isActive: false, traits: ['人'] },
  ]],
  ['debugFloatPos', { x: 326, y: 624 }],
  ['solvane_home_search_history_v1', { version: 1, app: ['黄历'], ai: ['怎样睡得好'] }],
  ['solvane_test:example', { asked: 3942693148, index: 1, answers: { 1: '甲', 2: 3 } }],

  // --- AI models and agents -----------------------------------------------------------------------------------------
  ['customAIModels', [
    { id: 'custom-1', name: '我的', ServiceEndPoint: 'https://ai.example/v1', deploymentName: 'm', MODEL_NAME: 'n' },
    { id: 'custom-2', name: '空' },
  ]],
  ['custom_model:custom-1', { key: 'my-key', endpoint: 'https://ai.example/v1' }],
  ['solvane_built_in_endpoints_v1', { 'kimi-k2.5': 'https://ai.example/v1/chat/completions' }],
  ['solvane_proxy_config_v1', { enabled: true, type: 'custom', host: '10.0.0.2', port: 1080, username: 'me' }],
  ['solvane_agent_chat_store_v1', {
    version: 1,
    agents: [
      {
        id: 'id_agent', kind: 'custom', name: '旅伴', icon: '🧭', keywords: ['旅行'], description: '安排路线',
        systemPrompt: '你是旅伴', createdAt: '2026-01-05T08:00:00.000Z', updatedAt: '2026-01-06T08:00:00.000Z',
      },
    ],
    sessions: [
      {
        id: 'id_2', title: '去哪里好', createdAt: '2026-01-05T08:00:00.000Z', updatedAt: '2026-01-05T09:00:00.000Z',
        messages: [
          { id: 'id_3', role: 'user', content: '去哪里好', createdAt: '2026-01-05T08:00:00.000Z' },
          {
            id: 'id_4', role: 'assistant', content: '去海边。', createdAt: '2026-01-05T08:01:00.000Z', agentId: 'id_agent',
          },
        ],
        agentId: 'id_agent', sourceSessionId: 'id_1',
        userConfigConfirmation: { confirmed: false, confirmedAt: '2026-01-05T09:00:00.000Z' },
      },
      {
        id: 'id_1', title: '新对话', createdAt: '2026-01-04T08:00:00.000Z', updatedAt: '2026-01-04T08:00:00.000Z',
        messages: [],
      },
    ],
  }],
  ['solvane_agent_chat_unsent_v1', '卧室放什么好'],
  ['solvane_agent_likes_v1', { id_4: true }],
  ['solvane_agent_favorites_v1', [
    { id: 'id_4', content: '去海边。', agentId: 'id_agent', createdAt: '2026-01-05T08:02:00.000Z' },
    { id: 'id_5', content: '早睡。', createdAt: '2026-01-04T08:02:00.000Z' },
  ]],
  ['solvane_saved_content_v1', {
    version: 1,
    items: [{ id: 'mk0', query: '怎么睡好', content: '早点睡。', tags: ['睡眠'], createdAt: 1767600000000, source: 'ai_search' }],
  }],

  // --- body and health ----------------------------------------------------------------------------------------------
  ['user_body_metrics', {
    height: '168', weight: '59.4', weightUpdatedAt: '2026-01-05T08:00:00.000Z', bloodType: 'O型', blood_type: 'O型',
    age: '34', constitution: '气虚质', blood_pressure: '118/76', blood_pressureUpdatedAt: '2026-01-05T08:00:00.000Z',
    heart_rate: '66', temperature: '36.5', waist: '72', body_fat: '26', fasting_glucose: '5.1', uric_acid: '300',
    cholesterol: '4.5',
  }],
  ['user_body_metrics', { weight: '59.4' }],
  ['solvane_bp_records_v1', [
    { dateKey: '2026-01-05', time: '07:30', systolic: 118, diastolic: 76, pulse: 66, id: '9esbsp3ib' },
  ]],
  ['solvane_bg_records_v1', [{ dateKey: '2026-01-05', time: '07:10', value: 5.1, type: 'fasting', id: 'mx6whyq8g' }]],
  ['solvane_weight_trend_v1', [
    {
      id: '1767570000000_a', dateKey: '2026-01-05', weightKg: 59.4, heightCm: 168,
      createdAt: '2026-01-05T08:00:00.000Z', updatedAt: '2026-01-05T09:00:00.000Z',
    },
    {
      id: '1767660000000_b', dateKey: '2026-01-06', weightKg: 59.2, heightCm: null,
      createdAt: '2026-01-06T08:00:00.000Z', updatedAt: '2026-01-06T08:00:00.000Z',
    },
  ]],
  ['solvane_weight_target_v1', { value: 57, updatedAt: 1767600000000 }],
  ['solvane_sleep_records', [
    {
      date: '2026-01-05', sleepDuration: 7.75, bedtime: '2026-01-04T15:30:00.000Z', wakeup: '2026-01-04T23:15:00.000Z',
      isCalculated: true,
    },
  ]],
  ['solvane_sleep_config', { bedtime: '22:30', wakeup: '06:30' }],
  ['pedometer_data_2026-01-05', {
    steps: 1230, distanceMeters: 861, caloriesKcal: 40, activeMinutes: 13, timestamp: 1767600000000,
  }],
  ['physiological_age_test_records_v1', [
    {
      date: '2026-01-05', totalDeltaYears: 15, physiologicalAge: 49, inputs: { balanceSeconds: 30, reactionCm: null },
      id: '1767570000000-a',
    },
    { date: '2026-01-04', totalDeltaYears: 10, physiologicalAge: 44, id: '1767480000000-b' },
  ]],
  ['solvane_exercise_records_v1', [
    {
      id: 'aaaaaaaaa', type: '慢跑', duration: 30, calories: 240, date: '2026-01-05',
      timestamp: '2026-01-05T07:00:00.000Z',
    },
  ]],
  ['solvane_custom_exercise_types_v1', [{ id: 'custom_1767570000000', name: '攀岩', category: '力量', met: 6 }]],
  ['solvane_exercise_target_v1', 570],
  ['solvane_exercise_assessment_v1', { intensity_pref: 500, frequency: 1.2, body_state: [-50, 50] }],
  ['solvane_health_action_plan_v2', {
    id: 'custom_1767570000000', source: 'custom', createdAt: '2026-01-05T08:00:00.000Z', summary: '定制 7 项计划',
    tasks: [
      { id: 'limit_sugar_1', title: '控糖', subtitle: '喝白水', detail: '先看配料表。', metric: '含糖饮料 0 杯', category: 'diet' },
    ],
    answers: { exercise: '少于60分钟', goal_multi: ['稳血糖', '改善睡眠'] },
  }],
  ['solvane_health_action_plan_v2', {
    id: 'default_1767570000000', source: 'default', createdAt: '2026-01-05T08:00:00.000Z', summary: '基础版 7 项每日行动',
    tasks: [],
  }],
  ['solvane_health_action_checkins_v2', { '2026-01-05': ['limit_sugar_1'], '2026-01-06': [] }],
  ['solvane_health_archive_v1', { healthRisk: '高血压', smoking: '' }],
  ['energy_boost_activities', [
    { id: 2, title: '户外散步', description: '散步 20 分钟', icon: '🌳', category: 'physical', upReward: 200 },
  ]],
  ['energy_boost_completed', [2]],
  ['solvane_36gong_checkins', { 'Mon Jan 05 2026_schedule_4': true, 'Mon Jan 05 2026_schedule_5': false }],
  ['period-tracker-data', [
    { id: 'a', startDate: '2026-01-05', duration: 4, symptoms: ['腰酸'], mood: '平静', notes: '喝热水', cycleLength: 29 },
    { id: 'b', startDate: '2026-02-02', duration: 5, symptoms: [], mood: '', notes: '', cycleLength: 28 },
  ]],

  // --- food and drink -----------------------------------------------------------------------------------------------
  ['solvane_diet_log_v2', [
    {
      id: '1767570000000_a', dateKey: '2026-01-05', mealCategory: 'lunch', foodCategory: 'staple', name: '小米粥',
      score: 7, calories: 92, grams: 200,
      nutrition: { calories: 46, protein: 1.4, fat: 0.7, carbs: 8.4, source: 'ai', cachedAt: 1767570000000 },
      createdAt: '2026-01-05T04:00:00.000Z', updatedAt: '2026-01-05T05:00:00.000Z',
    },
  ]],
  ['solvane_diet_log_target_calories_v1', { value: 1750, updatedAt: 1767600000000 }],
  ['solvane_tea_log_v1', [
    {
      id: '1767570000000_b', dateKey: '2026-01-05', drinkId: 'longjing_green_tea', cupMl: 250, servings: 2,
      caffeineMg: 60, sugarG: 0.5, createdAt: '2026-01-05T04:00:00.000Z', updatedAt: '2026-01-05T05:00:00.000Z',
    },
  ]],

  // --- mood and healing ---------------------------------------------------------------------------------------------
  ['mood-diary-data', [
    {
      id: 'a', date: '2026-01-05', createdAt: '2026-01-05T13:00:00.000Z', moodType: 'calm', description: '雪后的下午',
      sensation: 'warm', updatedAt: '2026-01-05T14:00:00.000Z',
    },
    {
      id: 'b', date: '2026-01-06', createdAt: '2026-01-06T13:00:00.000Z', moodType: 'tired', description: '',
      updatedAt: '2026-01-06T13:00:00.000Z',
    },
  ]],
  ['mood-diary-unsaved', { day: '2026-01-05', moodType: 'calm', sensation: 'warm', description: '雪', isSaved: true }],
  ['mood-diary-unsaved', { day: '2026-01-05', description: '雪' }],
  ['solvane_crystal_logs_v1', [
    {
      id: '1767570000000', date: '2026-01-05', crystalId: 'garnet', beforeEmotion: '疲惫', afterEmotion: '充能',
      note: '晨练以后', updatedAt: '2026-01-05T08:00:00.000Z', aiGuidance: '慢慢来',
    },
    {
      id: '1767660000000', date: '2026-01-06', crystalId: 'garnet', beforeEmotion: '疲惫', afterEmotion: '充能', note: '',
      updatedAt: '2026-01-06T08:00:00.000Z',
    },
  ]],
  ['solvane_flower_healing_records_v1', [
    {
      date: '2026-01-05T08:00:00.000Z', mood: '需要平静',
      flower: {
        id: 'bluebell', name: '风铃草', englishName: 'Bluebell', flowerLanguage: '慢慢来', healingMessage: '今晚早点睡。',
        moodMatch: ['感恩'], category: 'friendship', color: 'from-blue-400 to-indigo-500', svgPlaceholder: 'bluebell',
      },
      energyTags: ['#安睡'], timestamp: 1767600000000,
    },
  ]],
  ['meditation_playlist_v1', [
    {
      id: 'local-ocean', name: '海浪', path: 'https://music.example/ocean.mp3',
      remoteUrl: 'https://music.example/ocean.mp3', isLocalFile: false, addedAt: 1767600000000,
    },
    {
      id: '1767600000000', name: '雨声', path: 'file:///data/meditation_music/meditation_1767600000000.mp3',
      isLocalFile: true, addedAt: 1767600000000,
    },
  ]],
  ['solvane_bookmark_library', {
    version: 1,
    categories: [
      {
        id: 'music', title: '音乐平台', description: '听一听',
        links: [{ id: 'music_1', title: '雨声', url: 'https://rain.example/a', description: '两小时' }],
      },
    ],
  }],
  ['solvane_lucky_wisdom_history_v1', [
    { id: '1767600000000_a', question: '要不要辞职', answer: '先看清。', createdAt: 1767600000000, isFavorite: true },
  ]],
  ['solvane_lucky_wisdom_unsent_v1', '要不要搬家'],
  ['tree_hollow_sessions_v2', [
    {
      id: 'session_1767600000000', title: '最近有点焦虑', date: '2026/1/5', preview: '最近有点焦虑',
      messages: [{ id: 'msg_1767600000000', role: 'user', content: '最近有点焦虑', createdAt: '2026-01-05T08:00:00.000Z' }],
    },
    { id: 'session_1767500000000', title: '新的倾诉', date: '2026/1/4', preview: '还没有消息...', messages: [] },
  ]],
  ['tree_hollow_unsent_v1', '工作压力好大'],
  ['tree_hollow_strokes_v1', [{ colour: '#e2e8f0', width: 4, points: [[174, 246.9]] }]],
  ['tree_hollow_doodles_v1', [
    {
      id: 'doodle_1767600000000', createdAt: '2026-01-05T08:00:00.000Z', dataUrl: 'data:image/png;base64,iVBORw0KGgo=',
    },
  ]],

  // --- divination ---------------------------------------------------------------------------------------------------
  ['liuyaoHistory', [
    {
      id: '1767600000000', time: '2026/1/5 16:00', hexagramName: '坤', changingHexagramName: '复',
      pattern: '-- x -- -- -- -- --', steps: [{ type: '老阴', symbol: '-- x', isChanging: true }],
      interpretation: '先等一等。',
    },
    {
      id: '1767500000000', time: '2026/1/4 12:13', hexagramName: '坤', changingHexagramName: null,
      pattern: '-- -- -- -- -- --', steps: [], interpretation: '解析中...',
    },
  ]],
  ['qimenHistory', [
    {
      id: '1767600000000', time: '2026/1/5 16:00', question: '能不能去', focus: '出行', datetimeLocal: '2026-01-05T16:00',
      result: '开门大吉',
    },
  ]],
  ['takashimaHistory', [
    {
      id: '1767600000000', question: '要不要搬家', hexagramName: '坤', changingHexagramName: '乾', analysis: '搬家宜缓',
      time: '01/05 16:00', symbol: '䷁',
    },
    {
      id: '1767500000000', question: '', hexagramName: '泰', changingHexagramName: null, analysis: '',
      time: '01/04 12:13', symbol: '䷊',
    },
  ]],
  ['shuaibeiHistory', [
    {
      id: '1767600000000', result: '圣杯', cups: [0, 1, 1], meaning: '神明赞同', advice: '可积极行动。', time: '01/05 16:00',
      question: '要不要搬家', lot: { id: 7, title: '贵人指点', poem: '樵翁指我过溪桥。', explanation: '找懂的人问。', level: '上吉' },
      aiInterpretation: '先去那条街住一晚',
    },
    {
      id: '1767500000000', result: '圣杯', cups: [0, 1, 1], meaning: '神明赞同', advice: '可积极行动。', time: '01/04 12:13',
      lot: { id: 7, title: '贵人指点', poem: '樵翁指我过溪桥。', explanation: '找懂的人问。', level: '上吉' },
    },
  ]],
  ['solvane_tiebanshenshu_history_v2', [
    {
      id: 1767600000000, timestamp: '2026/1/5 16:00:00',
      bazi: { year: 1992, month: 8, day: 1, hour: 9, minute: 20, longitude: 120.15, useTrueSolarTime: true },
      results: [{ clauseNumber: '6601', poem: '热气先迷眼两双。', interpretation: '先递一杯热的。' }],
    },
  ]],
  ['tarot:moonPhaseRecords:v1', [
    {
      id: '2026-01-05-7790af64cf437', ts: 1767600000000, dateYMD: '2026-01-05', moonSign: '狮子座', moonPhaseName: '亏凸月',
      illumination: 92, energyScore: 68,
    },
  ]],

  // --- days, goals and tools ----------------------------------------------------------------------------------------
  ['solvane_countdown_events', [
    {
      id: '1767600000000_wzt7qs', title: '春节回家', targetAt: '2026-02-16T12:00:00.000Z',
      createdAt: '2026-01-05T08:00:00.000Z',
    },
  ]],
  ['solvane_countdown_unfinished_v1', { title: '春节回家', target: '2026-02-16T20:00' }],
  ['solvane_todo_list', [
    {
      id: 'todo_a', description: '给花浇水', category: '生活', tags: ['重要'], dueDate: '2026-01-05', dueTime: '20:30',
      completed: true, createdAt: '2026-01-01T08:00:00.000Z',
      recurrence: {
        frequency: 'monthly', daysOfWeek: [1, 4], monthly: { mode: 'nthWeekday', nth: 1, weekday: 3 },
        until: '2026-12-31',
      },
      overdueRecords: ['2026-01-02'],
    },
    {
      id: 'todo_b', description: '买菜', category: '工作', tags: [], dueDate: '', dueTime: '', completed: false,
      createdAt: '2026-01-05T08:00:00.000Z',
    },
    {
      id: 'todo_c', description: '晨练', category: '生活', tags: [], dueDate: '2026-01-05', dueTime: '', completed: false,
      createdAt: '2026-01-05T08:00:00.000Z', recurrence: { frequency: 'daily' },
    },
  ]],
  ['habit-tracker-data', [
    {
      id: 'a', name: '晨跑', description: '每天一次', createdAt: '2026-01-01T08:00:00.000Z',
      updatedAt: '2026-01-05T08:00:00.000Z', completionDates: ['2026-01-05'],
    },
    {
      id: 'b', name: '早睡', description: '', createdAt: '2026-01-01T08:00:00.000Z',
      updatedAt: '2026-01-01T08:00:00.000Z', completionDates: [],
    },
  ]],
  ['solvane_goals_v1', [
    {
      id: 'a', status: 'active', createdAt: '2026-01-05T08:00:00.000Z', periodType: 'week', periodKey: '2026-W02',
      title: '跑步', keyResults: ['先定时间'], mode: 'count', target: 3, current: 1, unit: '次',
      updatedAt: '2026-01-06T08:00:00.000Z',
    },
    {
      id: 'b', status: 'active', createdAt: '2026-01-05T08:00:00.000Z', periodType: 'year', periodKey: '2026',
      title: '读书', mode: 'percent', target: 100, current: 0, unit: '', updatedAt: '2026-01-05T08:00:00.000Z',
    },
  ]],
  ['solvane_goal_checkins_v1', [
    {
      id: 'c', dateKey: '2026-01-05', goalId: 'a', createdAt: '2026-01-05T08:00:00.000Z', done: true, delta: 1,
      updatedAt: '2026-01-05T09:00:00.000Z',
    },
  ]],
  ['solvane_goal_reflect_v1', [
    {
      id: 'a', dateKey: '2026-01-05', mood: 'great', wins: '早起', gap: '少喝水', next: '带水杯', biasTags: ['emotion_bias'],
      reasonTags: ['低能量'], dimensionScores: { learning: 4, health: 5, career: 2, social: 1 }, aiSummary: '很好',
      createdAt: '2026-01-05T14:00:00.000Z', updatedAt: '2026-01-05T15:00:00.000Z',
    },
    {
      id: 'b', dateKey: '2026-01-06', mood: 'neutral', wins: '', gap: '', next: '', biasTags: [], reasonTags: [],
      dimensionScores: { learning: 3, health: 3, career: 3, social: 4 }, createdAt: '2026-01-06T14:00:00.000Z',
      updatedAt: '2026-01-06T14:00:00.000Z',
    },
  ]],
  ['solvane_goal_reflect_unsaved_v1', {
    '2026-01-05': {
      mood: 'tired', wins: '早起', gap: '', next: '', biasTags: [], reasonTags: [],
      dimensionScores: { learning: 4, health: 5, career: 2, social: 1 },
    },
  }],
  ['solvane_focus_tasks_v1', [
    {
      id: 'a', title: '写报告', dateKey: '2026-01-05', createdAt: '2026-01-05T08:00:00.000Z',
      updatedAt: '2026-01-05T08:00:00.000Z',
    },
  ]],
  ['solvane_focus_state_v1', {
    mode: 'pomodoro', pomodoroCompleted: 2, phase: 'work', isRunning: true, endAt: 1767601500000, remainingMs: 1500000,
    totalMs: 1500000,
  }],
  ['solvane_focus_settings_v1', {
    pomodoro: { workMinutes: 50, shortBreakMinutes: 10, longBreakMinutes: 20, longBreakInterval: 3 },
    countdownMinutes: 45, soundEnabled: false, vibrationEnabled: false,
  }],
  ['financeTransactions', [{ id: 'a', name: '早餐', amount: 12.5, category: '餐饮', isFixed: true, date: '2026-01-05' }]],
  ['financeMonthlyIncome', 9000],
  ['financeCutoffLine', 4000],
  ['financeAnnualIncome', 108000],
  ['assetManager_assets_v1', [{ id: 'a', name: '车贷', amount: -5000, type: 'debt', date: '2026-01-05' }]],
  ['solvane_reader_docs', {
    1767600000000: {
      name: '信.md', content: '你好', format: 'markdown', encoding: 'gb18030', updatedAt: '2026-01-05T08:00:00.000Z',
    },
    1767500000000: { name: '诗.txt', content: '山', format: 'text', updatedAt: '2026-01-04T08:00:00.000Z' },
  }],
  ['solvane_reader_history', [
    {
      id: '1767600000000', name: '信.md', path: 'localfile://信.md#1', format: 'markdown', source: 'external',
      lastOpened: '2026-01-05T08:00:00.000Z', size: 6, encoding: 'gb18030',
    },
    {
      id: '1767500000000', name: '诗.txt', path: 'local://1767500000000/诗.txt', format: 'text', source: 'local',
      lastOpened: '2026-01-04T08:00:00.000Z', size: 3,
    },
  ]],
  ['solvane_ssh_saved_configs_v1', [
    { name: '书房', host: 'srv', port: 2222, username: 'me', id: 'cfg_a', lastUsedAt: '2026-01-05T08:00:00.000Z' },
  ]],
  ['solvane_ssh_logins', { cfg_a: { target: 'srv:2222:me', password: 'my-password', privateKey: '' } }],
  ['solvane_ssh_known_hosts_v1', { 'srv:2222': 'SHA256:a' }],
  ['twoFactorAccounts', [{ id: '7', name: '邮箱', secret: 'GEZDGNBV' }]],
  ['solvane_two_factor_backup_1767600000000', { accounts: [{ id: '8', name: '银行', secret: 'GY3TQOJQ' }] }],
  ['solvane_password_vault', {
    passwords: [
      {
        id: '1767600000000', name: '邮箱', value: 'my-password', notes: '常用', createdAt: '2026-01-05T08:00:00.000Z',
        updatedAt: '2026-01-06T08:00:00.000Z',
      },
    ],
  }],

  // --- family -------------------------------------------------------------------------------------------------------
  ['solvane_parents_corner_v1', {
    children: [
      {
        id: 'a', nickname: '大宝', milkName: '贝贝', birthDate: '2018-12-24', birthTime: '10:15', isLunarBirth: true,
        birthPlace: '北京', gender: 'female', bloodType: 'B型', zodiac: '摩羯座', chineseZodiac: '狗', currentStage: 'STUDENT',
        growthRecords: [
          { id: 'b', date: '2026-01-05', weight_kg: 26.5, height_cm: 128, note: '学校体检', isSample: true },
          { id: 'c', date: '2026-01-04', weight_kg: 26, height_cm: 127.5 },
        ],
        semesters: [
          {
            id: 'd', level: 'PRIMARY_2', termType: 'SECOND', startDate: '2025-09-01', endDate: '2026-01-20',
            isActive: true,
            courses: [
              { id: 'e', name: '游泳', type: '选修', dayOfWeek: 7, startTime: '09:00', endTime: '09:45', color: '#EF4444' },
            ],
            isSample: false,
          },
          { id: 'f', level: 'PRIMARY_1', termType: 'FIRST', startDate: '', endDate: '', isActive: false, courses: [] },
        ],
        academicRecords: [
          {
            id: 'g', semesterId: 'd', subjectName: '书法', examDate: '2026-01-05', examType: '月考', score: 95.5,
            gradeLetter: 'A', note: '认真', isSample: true,
          },
          {
            id: 'h', semesterId: 'd', subjectName: '语文', examDate: '2026-01-06', examType: '期中考试', score: 88,
            gradeLetter: '', note: '',
          },
        ],
        capabilityPlans: [
          {
            id: 'i', title: '口语', focusArea: '表达', frequency: '每日', startDate: '2026-01-01', endDate: '2026-02-01',
            priority: '高', status: 'PAUSED', note: '晨读', goalId: 'k',
          },
          {
            id: 'j', title: '跳绳', focusArea: '运动', frequency: '每周', startDate: '', endDate: '', priority: '低',
            status: 'ACTIVE', note: '',
          },
        ],
        stageGoals: [
          {
            id: 'k', title: '跑完十公里', goalType: '长期', startDate: '2026-01-05', endDate: '', isPrimary: true,
            note: '慢慢加量',
          },
        ],
        selfReviews: [
          {
            id: 'l', focusArea: '表达', reviewDate: '2026-01-05', reviewType: '周复盘', score: 80, reflection: '有进步',
            nextStep: '多读',
          },
        ],
        subjectSettings: [{ id: 'm', name: '书法', fullScore: 120, passingScore: 72, excellentScore: 108 }],
        badges: ['早起'], guardians: [{ userId: 'default', relation: '妈妈', role: 'ADMIN' }],
        extraConfig: {
          psychology: {
            focus: 75, activity: 60, anxiety: 20, social: 70, sleep: 80, appetite: 65,
            lastUpdated: '2026-01-05T08:00:00.000Z',
          },
          infant: {
            focus: 55, activity: 60, anxiety: 20, social: 70, sleep: 80, appetite: 65,
            lastUpdated: '2026-01-05T08:00:00.000Z',
          },
          milestones: [
            { id: 'm1', name: '抬头', status: 'completed', category: '大运动', description: '能稳定抬头', date: '2026-01-05' },
            { id: 'm2', name: '翻身', status: 'pending', category: '大运动', description: '能熟练翻身' },
          ],
        },
        isSample: true,
      },
      {
        id: 'n', nickname: '未命名', milkName: '', birthDate: '2026-01-05', birthTime: '00:00', isLunarBirth: false,
        birthPlace: '', gender: 'male', bloodType: 'A型', zodiac: '', chineseZodiac: '', currentStage: 'INFANT',
        growthRecords: [], semesters: [], academicRecords: [], capabilityPlans: [], stageGoals: [], selfReviews: [],
        subjectSettings: [], badges: [], guardians: [],
      },
      {
        id: 'o', nickname: '本人', milkName: '', birthDate: '1992-08-01', birthTime: '09:20', isLunarBirth: false,
        birthPlace: '', gender: 'female', bloodType: 'O型', zodiac: '', chineseZodiac: '', currentStage: 'CAREER',
        growthRecords: [], semesters: [], academicRecords: [], capabilityPlans: [], stageGoals: [], selfReviews: [],
        subjectSettings: [], badges: [], guardians: [],
        extraConfig: {
          adultPhysical: {
            weight: '59', bodyFat: '', sleepHours: '7', exerciseMinutes: '30', restingHeartRate: '66',
            bloodPressure: '118/76', lastUpdated: '2026-01-05T08:00:00.000Z',
          },
          adultPsychology: {
            stress: 10, mood: 60, burnout: 40, workLifeBalance: 55, motivation: 65,
            lastUpdated: '2026-01-05T08:00:00.000Z',
          },
          adultCapabilities: { 木工: 40 },
        },
      },
    ],
    selectedChildId: 'n', lastUpdated: '2026-01-05T08:00:00.000Z', selfProfileSeeded: true,
  }],

  // --- Steam --------------------------------------------------------------------------------------------------------
  ['solvane_steam_db', {
    id: 367520, name: '空洞骑士', englishName: 'Hollow Knight', version: '标准版', currentPrice: 24, originalPrice: 48,
    discount: 50, highestDiscount: 66, rating: 97.2, ratingCount: 300000, lowestPrice: 9.5, lowestIndex: 4,
    cover: 'https://images.example/367520.jpg', category: '动作', genres: ['独立'], tags: ['单人'],
    developers: ['Team Cherry'], publishers: ['Team Cherry'], provider: 'Team Cherry', description: '一座地下王国。',
    lastUpdate: '2026-01-05T08:00:00.000Z', prices: [{ code: 'UA', name: '乌克兰', display: '₴ 50', cny: 9.5 }],
    isStub: false, owned: true, wishlist: false, searchTokens: ['hollow'],
  }],
  ['solvane_steam_db', { id: 646570, name: 'AppID: 646570', currentPrice: null, originalPrice: null, isStub: true }],
  ['solvane_steam_library_counts', { owned: 120, wishlist: 30 }],
  ['solvane_game_low_publishers_v1', [{ id: '1', name: '索尼发行' }]],
  ['solvane_game_low_games_v1', [
    {
      id: '1767600000000_f9u8', publisherId: '1', name: '战神', version: '豪华版', releaseDate: '2022-01-14T00:00:00.000Z',
      originalPrice: 279, entryDate: '2023-01-01T00:00:00.000Z', entryPrice: 139.5, isInLibrary: true,
      isFamilyShared: true, isCharityBundle: true, bundleEntryDate: '2024-01-01T00:00:00.000Z', discountRate: '-50%',
      firstDiscountDate: '2022-06-01T00:00:00.000Z', discountHistory: { '-50%': '2023-06-29T00:00:00.000Z' },
    },
    {
      id: '1767600000001_vh9s', publisherId: '1', name: '怪物猎人', version: '标准版', releaseDate: '2026-01-05T08:00:00.000Z',
      originalPrice: 0, entryDate: null, entryPrice: null, isInLibrary: false, isFamilyShared: false,
      isCharityBundle: false, bundleEntryDate: null, discountRate: null, firstDiscountDate: null,
    },
  ]],
  ['solvane_game_low_custom_rates_v1', ['-33%']],
  ['solvane_game_low_custom_versions_v1', ['黄金版']],
  ['VENDOR_COOKIE_TEXT', 'stats.example\tFALSE\t/\tTRUE\t0\tsession\tfirst'],

  // --- games --------------------------------------------------------------------------------------------------------
  ['solvane_favorite_games_v1', [{ id: 'gomoku', title: '五子棋', description: '经典', addedAt: 1767600000000 }]],
  ['solvane_game_time_v1', { version: 1, updatedAt: 1767600000000, totalsMs: { gomoku: 542.5, chess: 1000 } }],
  ['solvane_game_progression_v1_default', {
    updatedAt: 1767600000000, totalPoints: 95,
    perGame: {
      gomoku: {
        totalGames: 3, totalScore: 57, totalPoints: 95, totalDurationSec: 240, wins: 1, losses: 1, draws: 1,
        highScore: 57,
      },
    },
    recentRecords: [
      {
        id: '1767600000000-yirc3wi', gameId: 'gomoku', createdAt: 1767600000000, score: 57, points: 66, durationSec: 80,
        result: 'win', difficulty: 'medium',
      },
      {
        id: '1767500000000-yb2oe9n', gameId: 'snake', createdAt: 1767500000000, score: 10, points: 20, durationSec: 30,
        result: 'terminated',
      },
    ],
  }],
  ['achievements_default', {
    userId: 'default',
    achievements: [
      {
        achievementId: 'perfect_game_1', currentProgress: 1, targetProgress: 1, isUnlocked: true,
        unlockedAt: '2026-01-05T08:00:00.000Z', lastProgressAt: '2026-01-05T08:00:00.000Z',
      },
      {
        achievementId: 'win_streak_10', currentProgress: 4, targetProgress: 10, isUnlocked: false,
        lastProgressAt: '2026-01-04T08:00:00.000Z',
      },
    ],
    lastSyncAt: '2026-01-01T08:00:00.000Z', version: 1,
  }],
  ['solvane_gomoku_records_v1', [
    {
      id: '1767600000000-46b34shshca', createdAt: 1767600000000, difficulty: 'medium', playerColor: 'black',
      result: 'win', durationSec: 80, moveCount: 19, playerLevel: '新手',
    },
  ]],
  ['solvane_gomoku_stats_v1', {
    totalGames: 3, wins: 1, losses: 1, totalScore: 57, currentStreak: 1, bestStreak: 2,
    achievements: { first_win: { unlocked: true, unlockDate: 1767600000000 }, quick_win: { unlocked: false } },
  }],
  ['solvane_sudoku_records_v1', [
    {
      id: '1767600000000-7gp1oxhjw8n', createdAt: 1767600000000, difficulty: 'easy', timeSeconds: 250, score: 75,
      rank: '青铜', totalScore: 75,
    },
  ]],
  ['solvane_sudoku_profile_v1', { totalScore: 75, completed: { easy: 1, medium: 2, hard: 3 } }],
  ['solvane_chess_game_save_v1', {
    version: 1, fen: 'rnbqkbnr/pppppppp/8/8/4P3/8/PPPP1PPP/RNBQKBNR b KQkq - 0 1',
    history: ['rnbqkbnr/pppppppp/8/8/4P3/8/PPPP1PPP/RNBQKBNR b KQkq - 0 1'], recorded: true,
  }],
  ['tt_chess_saved', { fen: 'rnbqkbnr/pppppppp/8/8/4P3/8/PPPP1PPP/RNBQKBNR b KQkq - 0 1' }],
  ['solvane_chess_matches_v1', [
    {
      id: '1767600000000-kg5bi6lse9d', createdAt: 1767600000000, difficulty: 'medium', userColor: 'b',
      offlineMode: true, winner: 'w', reason: 'checkmate',
      stats: { moves: 7, durationMs: 5000, userTotalUsed: 3, aiTotalUsed: 2 },
      fen: 'r1bqkb1r/pppp1Qpp/2n2n2/4p3/2B1P3/8/PPPP1PPP/RNB1K1NR b KQkq - 0 4',
    },
  ]],
  ['solvane_xiangqi_save_v1', {
    version: 1,
    state: {
      version: 1, board: 'rnbakabnr..........c.....c.p.p.p.p.p..................P.P.P.P.P.C..C.............RNBAKABNR',
      turn: 'b', history: [{ from: 70, to: 67, ts: 1767600000000, moved: 'C', captured: '.' }], result: null,
    },
    userColor: 'b', difficulty: 'hard', undosUsed: 1, userTotalUsed: 12, aiTotalUsed: 3, gameStartAt: 1767600000000,
  }],
  ['solvane_xiangqi_save_v1', {
    version: 1,
    state: {
      version: 1, board: '....k...RR..........................................................................K.....',
      turn: 'b', history: [{ from: 53, to: 8, ts: 1767600000000, moved: 'R', captured: '.' }],
      result: { winner: 'r', reason: 'checkmate' },
    },
    userColor: 'b', difficulty: 'hard', undosUsed: 1, userTotalUsed: 12, aiTotalUsed: 3, gameStartAt: 1767600000000,
    recorded: true,
  }],
  ['solvane_xiangqi_saved_matches_v1', [
    {
      id: '1767600000000-khnctjrwhjg', createdAt: 1767600000000, difficulty: 'medium', userColor: 'r',
      offlineMode: false, winner: 'r', reason: 'checkmate',
      stats: {
        moves: 60, captures: { r: 8, b: 7 }, durationMs: 600000, userTotalUsed: 300, aiTotalUsed: 200, undosUsed: 1,
      },
      state: {
        version: 1, board: '....k...RR..........................................................................K.....',
        turn: 'b', history: [{ from: 53, to: 8, ts: 1767600000000, moved: 'R', captured: '.' }],
        result: { winner: 'r', reason: 'checkmate' },
      },
    },
  ]],
  ['solvane_card_collection_v2', [{ cardId: 'lv_huo', collectedAt: '2026-01-05T04:00:00.000Z', count: 2 }]],
  ['solvane_card_pity_v2', { streak: { sr: 3, ssr: 9 }, lastSR: 'lv_huo', lastSSR: null }],
  ['solvane_card_draws_v2', 1],
  ['solvane_remaining_draws', 1],
  ['fishingGameSave_v3', {
    money: 450, level: 2, exp: 25, currentLake: 'lake2', currentRod: 'rod1', currentBait: 'bait1',
    inventory: { rods: ['rod1'], bait: { bait1: 9 }, gear: ['gear1'] },
    caughtFish: [
      { name: '大口黑鲈', rarity: 'rare', basePrice: 65, exp: 25, icon: 'bass', price: 97, id: 1767600000000 },
      {
        name: '神秘的水晶', description: '夜里会微微发光的水晶', emoji: '💎', basePrice: 20, rarity: 'strange', price: 13, exp: 5,
        id: 1767500000000,
      },
    ],
    messages: ['🎉 钓到了大口黑鲈！可卖97金币'],
  }],
  ['solvane_cyber_cricket_store_v1', {
    language: 'en', gamePhase: 'MARKET', credits: 700,
    myCrickets: [
      {
        id: 'c-01', name: 'Neon Cutter-β', level: 2, exp: 30, attributePoints: 1, baseTflops: 50, baseLoad: 40,
        baseHp: 100, baseAttack: 10, baseDefense: 5, baseSpeed: 10,
        equippedParts: {
          JAW: {
            id: 'p-1', type: 'JAW', rarity: 'common', tflops: 40, load: 20, attack: 15, name: 'Titanium Jaw',
            description: 'A jaw.',
          },
          LEG: null, CORE: null, SHELL: null,
        },
      },
    ],
    myParts: [
      {
        id: 'p-2', type: 'SHELL', rarity: 'epic', tflops: 10, load: 5, defense: 10, speed: 3, hpBonus: 20,
        name: 'Void Shell', description: 'A shell.',
      },
    ],
    selectedCricketId: 'c-01',
    currentTournament: {
      id: 't-01', tier: 'K', maxTflops: 120, maxLoad: 80, prize: 500, enemyId: 'e-01', name: 'Scrap Cup',
      description: 'No rules.',
    },
    marketState: {
      isOpen: true, reasonKey: '', nextRefresh: 1767600000000,
      flashSale: { active: true, multiplier: 0.75, sloganKey: 'SALE_CRAZY_THURSDAY' },
      items: [
        {
          id: 'market-0',
          part: {
            id: 'm-part-1767600000000-0', name: 'Carbon Shell', type: 'SHELL', rarity: 'rare',
            description: 'Smuggled goods.', tflops: 10, load: 5,
          },
          haggled: false, sold: false, price: 300, originalPrice: 400,
        },
        {
          id: 'market-1',
          part: {
            id: 'm-part-1767600000000-1', name: 'Carbon Leg', type: 'LEG', rarity: 'rare',
            description: 'Smuggled goods.', tflops: 10, load: 5,
          },
          haggled: true, sold: true, price: 0, tradeRequirement: { type: 'SHELL', rarity: 'common' },
        },
      ],
    },
    battleLog: [], enemyCricket: null,
  }],
]
