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
  /** names of the documents that a company uploads for special invoices, by `ProofKey` */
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

/** Settings of several screens. The storage entry `SystemConfigData` contains a copy. */
export interface ShareSystemConfig {
  TeacherReplyTimeoutMinutes: number
  /** 1: a member who binds to a product advisor must enter a real name */
  StoreCustomerIsNeedRealName: 0 | 1
  /** 1: the member must also upload a photo taken together with the advisor */
  StoreCustomerIsUploadPhoto: 0 | 1
  /** 1: farmers have no product advisors */
  StoreCustomerMode: number
  /** most pictures and videos in a post or diary entry; 0: no limit */
  PostImageMaxCount: number
  PostVideoMaxCount: number
  DiaryImageMaxCount: number
  DiaryVideoMaxCount: number
  /** KB */
  UploadVideoMaxSize: number
  /** 1: posts may recommend items, and diary entries may list the items used */
  PostIsOpenGoodsRecommendation: 0 | 1
  DiaryIsOpenGoodsRecord: 0 | 1
  PostGoodsRecommendationMaxCount: number
  DiaryGoodsRecordMaxCount: number
  PostIsShowSharePostGoodsPrice: 0 | 1
  /** minimum number of sample photos for an application as a collector */
  ApplySampleImageMinCount: number
  /** who can claim a T-shirt: 1 collectors, 2 rejected applicants */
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

/** `Introduction` describes the platform in HTML. */
export const getIntroduction = repeatable<object, { Introduction: string; CustomerPhoneNumber: string }>(
  'config/v1/getconfig',
  'quelmora.introduction.get'
)
