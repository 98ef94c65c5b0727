import {
  getBasicParams,
  getIntroduction,
  getLogo,
  getMallFunctionList,
  getShareSystemConfig,
  getSystemTheme
} from '../../src/api/member/config'
import { answer } from '../host/answer'

const MiniLogo = 'static/logo.png'

answer(getBasicParams, (_params, { world }) => ({
  Title: 'Verdaqo',
  Slogon: '种地有问题，找老师问一问',
  PlatformRecord: '',
  CustomerTag: 1,
  IsInvoiceRequireExtendInfo: 0,
  SourceDomainName: world.base,
  AttachmentDomainName: `${world.base}/`,
  OssDomainName: `${world.base}/lessons/`,
  MiniLogo,
  IsOpenfireCustomerService: 1,
  WXCustomerServiceUrl: '',
  WXCustomerServiceCorpID: '',
  InvoiceLicense: { BusinessLicense: '营业执照', BankPermit: '开户许可证' }
}))

answer(getSystemTheme, () => ({
  Config: { BusinessName: 'verdaqo' },
  ThemeInfo: {
    ThemeImageVisitPath: 'src',
    ThemeImagePath: 'theme',
    ThemeConfigMap: {
      MasterColor: '#147536',
      ButtonColor: '#147536',
      ButtonAAColor: '#147536',
      ButtonABColor: '#116A30',
      ButtonBAColor: '#C2570C',
      ButtonBBColor: '#B94F0A',
      TagBackgroundColor: '20,117,54'
    }
  }
}))

answer(getLogo, () => ({ MiniLogo, WhiteMiniLogo: 'static/logo_white.png' }))
answer(getShareSystemConfig, () => ({
  TeacherReplyTimeoutMinutes: 5,
  StoreCustomerIsNeedRealName: 1,
  StoreCustomerIsUploadPhoto: 1,
  StoreCustomerMode: 0,
  PostImageMaxCount: 9,
  PostVideoMaxCount: 1,
  DiaryImageMaxCount: 9,
  DiaryVideoMaxCount: 1,
  UploadVideoMaxSize: 50 * 1024,
  PostIsOpenGoodsRecommendation: 1,
  DiaryIsOpenGoodsRecord: 1,
  PostGoodsRecommendationMaxCount: 3,
  DiaryGoodsRecordMaxCount: 5,
  PostIsShowSharePostGoodsPrice: 1,
  ApplySampleImageMinCount: 6,
  CollectGiveGiftNode: [1, 2]
}))
answer(getMallFunctionList, () => ({
  ShowCategoryTierTypeID: 3,
  GoodsMainImageWidth: 800,
  GoodsMainImageHeight: 800,
  IsEnableIdentification: 1,
  IsEnableInvoice: 1,
  IsSupportScoreMall: 1,
  IsEnableScoreMall: 1,
  IsUseVirtualAssetsVerify: 1
}))

answer(getIntroduction, (_params, { world }) => ({
  CustomerPhoneNumber: '4008001234',
  Introduction: `<p>  种地有问题，找老师问一问。在这里，您可以免费咨询农技老师，和同村、同作物的农友交流，也能买到正品农资。</p>
    <p><img src="${world.base}/photo/tomato-1-750x420.jpg"></p>
    <p>  平台的农技老师来自各地农技站、农科院和种植能手，从选种、育苗到采收，陪您种好每一季。</p>`
}))
