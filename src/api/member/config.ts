import { repeatable } from '../action'

export interface BasicParams {
  Title: string
  Slogon: string
  PlatformRecord: string
  CustomerTag: number
  IsInvoiceRequireExtendInfo: number
  SourceDomainName: string
  AttachmentDomainName: string
  OssDomainName: string
  MiniLogo: string
  IsOpenfireCustomerService: number
  WXCustomerServiceUrl: string
  WXCustomerServiceCorpID: string
  /** the documents that prove a company, by their keys */
  InvoiceLicense?: Record<string, string>
}
export const getBasicParams = repeatable<object, BasicParams>('config/v3/getconfig', 'quelmora.system.config.get')

interface ThemeColors {
  MasterColor: string
  ButtonColor: string
  ButtonAAColor: string
  ButtonABColor: string
  ButtonBAColor: string
  ButtonBBColor: string
  TagBackgroundColor: string
}
export interface SystemTheme {
  Config: { BusinessName: string }
  ThemeInfo?: { ThemeConfigMap: ThemeColors; ThemeImageVisitPath: string; ThemeImagePath: string }
}
export const getSystemTheme = repeatable<object, SystemTheme>('config/v3/getconfig', 'quelmora.systemversion.theme.get')
export const getLogo = repeatable<object, { MiniLogo: string; WhiteMiniLogo: string }>(
  'config/v3/getconfig',
  'quelmora.minilogo.get'
)

/** Rules of the consultations and other settings that screens read from the storage entry `SystemConfigData`. */
export interface ShareSystemConfig {
  TeacherReplyTimeoutMinutes: number
  /** 1: who binds himself to a product advisor gives his name, and a photo of the two */
  StoreCustomerIsNeedRealName: 0 | 1
  StoreCustomerIsUploadPhoto: 0 | 1
  /** 1: farmers have no adviser of their own */
  StoreCustomerMode: number
  /** how many pictures and videos a post or diary entry may hold; 0: any number */
  PostImageMaxCount: number
  PostVideoMaxCount: number
  DiaryImageMaxCount: number
  DiaryVideoMaxCount: number
  /** KB */
  UploadVideoMaxSize: number
  /** 1: a post may recommend farm inputs, a diary entry note those used; at most so many */
  PostIsOpenGoodsRecommendation: 0 | 1
  DiaryIsOpenGoodsRecord: 0 | 1
  PostGoodsRecommendationMaxCount: number
  DiaryGoodsRecordMaxCount: number
  PostIsShowSharePostGoodsPrice: 0 | 1
  /** the least number of sample photos with which one applies as a collector */
  ApplySampleImageMinCount: number
  /** who gets a shirt: 1 collectors, 2 those who have been refused */
  CollectGiveGiftNode: number[]
}
export const getShareSystemConfig = repeatable<object, ShareSystemConfig>(
  'share/v1/config',
  'tarvex.share.systemconfig.get'
)

interface MallSwitches {
  ShowCategoryTierTypeID: number
  GoodsMainImageWidth: number
  GoodsMainImageHeight: number
  IsEnableIdentification: number
  IsEnableInvoice: number
  IsSupportScoreMall: number
  IsEnableScoreMall: number
  IsUseVirtualAssetsVerify: number
}
export const getMallFunctionList = repeatable<object, MallSwitches>(
  'sharemall/v1/config',
  'tarvex.subsystem.config.get'
)

/** What the operator says about the platform: HTML, and the number of its customer service. */
export const getIntroduction = repeatable<object, { Introduction: string; CustomerPhoneNumber: string }>(
  'config/v1/getconfig',
  'quelmora.introduction.get'
)
