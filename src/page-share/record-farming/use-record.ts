import { computed, reactive, ref, shallowRef } from 'vue'
import type { CropCategory } from '../../api/farm/category'
import type { ShareSystemConfig } from '../../api/member/config'
import {
  addDiary,
  appendDiary,
  getDiary,
  getLastPlace,
  modifyDiary,
  type DiaryContentItem,
  type DiaryRecord
} from '../../api/farm/diary'
import { addPost, getMyPost, modifyPost, type PostContentItem, type PostRecord } from '../../api/posts/post'
import type { FarmInputFacts } from '../../components/goods/FarmInput.vue'
import { newestOnly } from '../../composables/newest-only'
import { useSubmission } from '../../composables/use-submission'
import { now } from '../../platform/clock'
import { askBeforeLeaving } from '../../platform/overlays'
import { onFresh, onLoad, thisPage } from '../../platform/page-life'
import { tellBelow } from '../../platform/pages'
import { readRecord } from '../../platform/route-text'
import { getStorage } from '../../platform/storage'
import { $formatDateTimeS, parseDateTime } from '../../utils/dates'
import { Loading, Toast } from '../../utils/dialog-helpers'
import { copyOf, textOf } from '../../utils/forms'
import { attachment } from '../../utils/pictures'
import type { EditorOpener, EditorParam } from '../../utils/posts/record-editor'
import { loadShareConfig } from '../../utils/posts/share-config'
import { readRegions, regionPath, regionText, type RegionNode } from '../../utils/regions'
import { useUploads, type EditorMediaItem, type EditorVoiceItem } from './use-uploads'

type StoredItem = Partial<PostContentItem & DiaryContentItem>

const toMinute = (text: string) => $formatDateTimeS(parseDateTime(text).getTime()).slice(0, 16)

/** The post or diary entry in the editor: its defaults, its contents and how it is saved. */
export function useRecord() {
  const page = thisPage()
  const query = readRecord<EditorParam>(page.options.param)
  // A truncated link has no parameters.
  const param = query.type ? (query as EditorParam) : undefined
  const type = param?.type ?? 'note'
  const isPost = type === 'share' || type === 'shareEdit'
  const isStored = type === 'shareEdit' || type === 'noteEdit'

  /** the form can be filled in; a stored record is loaded first */
  const isReady = ref(Boolean(param) && !isStored)
  const isMissing = ref(false)
  const fileCount = shallowRef<Partial<ShareSystemConfig>>(getStorage('SystemConfigData') ?? {})
  const crop = shallowRef<Partial<CropCategory>>(param ?? {})
  const record = reactive({
    PostTitle: '',
    content: '',
    fileList: [] as EditorMediaItem[],
    AudioList: [] as EditorVoiceItem[],
    dateTime: param?.dateTime ? `${param.dateTime} 08:00` : $formatDateTimeS(now()).slice(0, 16),
    region: [0, 0, 0],
    addressStr: '',
    address: '',
    isRemind: false,
    selectList: [] as FarmInputFacts[]
  })
  /** contents that the form does not show, such as the text of an article; they are sent back unchanged */
  let others: StoredItem[] = []
  /** the record without the user's changes, to recognise unsaved input */
  const initial = copyOf(record)
  /** the stored text that has a recording; the recording is kept as long as the text is unchanged */
  let recordedText: StoredItem = {}

  const recommend = computed(() => {
    const { PostIsOpenGoodsRecommendation, DiaryIsOpenGoodsRecord } = fileCount.value
    if (isPost) return PostIsOpenGoodsRecommendation === 1
    return type !== 'append' && DiaryIsOpenGoodsRecord === 1
  })

  function setRegion(path: RegionNode[]): void {
    record.region = [0, 1, 2].map(depth => path[depth]?.code ?? 0)
    record.addressStr = regionText(path)
  }

  /** Fills in the place of the member's last entry for this crop, but keeps what the user has entered. */
  const fillPlace = newestOnly(getLastPlace, ({ Data }) => {
    if (record.addressStr) return
    initial.address = Data?.Location ?? ''
    record.address ||= initial.address
    const codes = [Data?.ProvinceID, Data?.CityID, Data?.CountyID].map(code => code ?? 0)
    const path = regionPath(readRegions(), codes)
    record.region = initial.region = codes
    if (path.length && path.every(({ code }, depth) => code === codes[depth]))
      record.addressStr = initial.addressStr = regionText(path)
  })

  function fillContents(items: StoredItem[]): void {
    const texts: string[] = []
    record.fileList = []
    record.AudioList = []
    others = []
    for (const item of items) {
      const { ContentTypeID, MediaPath = '', ThumbImagePath = '', MediaDuration = 0 } = item
      const text = (isPost ? item.PostContent : item.DiaryContent) ?? ''
      if (ContentTypeID === 1) {
        texts.push(text)
        if (MediaPath) recordedText = item
      } else if (ContentTypeID === 2 || ContentTypeID === 4) {
        record.fileList.push({
          ContentTypeID,
          url: attachment(ThumbImagePath),
          ThumbImagePath,
          MediaPath,
          ...(ContentTypeID === 4 && { MediaDuration })
        })
      } else if (ContentTypeID === 3 && !isPost)
        record.AudioList.push({ url: attachment(MediaPath), MediaPath, MediaDuration, DiaryContent: text })
      else others.push(item)
    }
    record.content = texts.join('\n')
  }

  async function loadRecord(): Promise<void> {
    if (isPost) {
      const { Detail } = (await getMyPost({ PostID: param!.PostID! })).Data ?? {}
      isMissing.value = !Detail
      if (!Detail) return
      Object.assign(record, {
        PostTitle: Detail.PostTitle,
        address: Detail.Location ?? '',
        region: [Detail.ProvinceID, Detail.CityID, Detail.CountyID]
      })
      fillContents(Detail.PostContentList ?? [])
      record.selectList = Detail.PostGoodsList ?? []
    } else {
      const { DiaryDetail: entry } = (await getDiary({ DiaryID: param!.DiaryID! })).Data ?? {}
      isMissing.value = !entry
      if (!entry) return
      Object.assign(record, {
        dateTime: toMinute(entry.DiaryTime),
        address: entry.Location ?? '',
        region: [entry.ProvinceID, entry.CityID, entry.CountyID],
        addressStr: [entry.ProvinceAliasName, entry.CityAliasName, entry.CountyAliasName].join('')
      })
      fillContents(entry.ContentList ?? [])
      record.selectList = entry.DiaryGoodsList ?? []
    }
    record.isRemind = record.selectList.length > 0
    Object.assign(initial, copyOf(record))
    isReady.value = true
  }

  async function loadConfig(): Promise<void> {
    fileCount.value = await loadShareConfig()
  }

  onLoad(async () => {
    if (!param) return
    if (!isStored) void fillPlace({ CategoryID: param.CategoryID! })
    await Promise.all([loadConfig(), isStored && !isReady.value && Loading(loadRecord())])
  })

  /** Returns a message if the record cannot be saved yet. */
  function problem(): string {
    const { content, fileList, AudioList, addressStr, address, PostTitle } = record
    if (!crop.value.CategoryID) return '请选择作物'
    if (!content && !fileList.length && !AudioList.length && !others.length) return '请添加内容'
    if (addressStr && !address) return '请输入详细地址'
    if (isPost && !PostTitle) return '请添加标题'
    if (isPost && !fileList.length && !others.length) return '请上传图片或视频'
    return ''
  }

  /** Returns the record's contents. `name` is the field for texts, which posts and diary entries name differently. */
  function contents(name: 'PostContent' | 'DiaryContent'): StoredItem[] {
    const { content, fileList, AudioList } = record
    const { MediaPath = '', MediaDuration } = recordedText[name] === content ? recordedText : {}
    return [
      ...(content ? [{ ContentTypeID: 1, MediaPath, [name]: content, ...(MediaPath && { MediaDuration }) }] : []),
      ...(isPost ? others : []),
      ...fileList.map(({ url: _url, file: _file, ...item }) => ({ ...item, [name]: '' })),
      ...AudioList.map(({ url: _url, file: _file, ...item }) => ({
        ...item,
        ContentTypeID: 3,
        ThumbImagePath: ''
      })),
      ...(isPost ? [] : others)
    ]
  }

  const place = () => {
    const [ProvinceID, CityID, CountyID] = record.region as [number, number, number]
    return { CategoryID: crop.value.CategoryID!, ProvinceID, CityID, CountyID, Location: record.address }
  }
  const goods = () => (record.isRemind ? record.selectList.map(({ GoodsID }) => GoodsID) : undefined)
  const post = (): PostRecord => ({
    ...place(),
    PostTitle: record.PostTitle,
    PostContentList: contents('PostContent'),
    ...(goods() && { GoodsIDList: goods() })
  })
  const entry = (): DiaryRecord => ({
    ...place(),
    DiaryTime: `${record.dateTime}:00`,
    DiaryContentList: contents('DiaryContent'),
    Latitude: '',
    ...(goods() && type !== 'append' && { OrderGoodsIDList: goods() })
  })

  askBeforeLeaving(() => textOf(record) !== textOf(initial))

  const { upload, isUploading } = useUploads(record, isPost)
  const { submit } = useSubmission()
  function send() {
    const [PostID, DiaryID] = [param!.PostID!, param!.DiaryID!]
    if (type === 'share') return submit('保存中', post(), addPost)
    if (type === 'shareEdit') return submit('保存中', post(), form => modifyPost({ ...form, PostID }))
    if (type === 'noteEdit') return submit('保存中', entry(), form => modifyDiary({ ...form, DiaryID }))
    if (type === 'append') return submit('保存中', entry(), form => appendDiary({ ...form, ParentID: DiaryID }))
    return submit('保存中', entry(), addDiary)
  }

  async function save(): Promise<void> {
    const missing = problem()
    if (missing) return Toast(missing)
    // Leaving the editor during the upload cancels saving.
    if (!(await upload()) || !page.isOnTop) return
    if (!(await send()) || !page.isOnTop) return
    if (type === 'share' && param!.typeUrl !== 'mode-share') {
      page.redirect('/page-share/mode-share/mode-share', { pageType: 'publish-share' })
      return
    }
    // The list below may not show the record, because it is filtered by crop, day or status: only the toast confirms it.
    Toast('保存成功')
    refreshOpener()
    page.back()
  }
  function refreshOpener(): void {
    tellBelow<EditorOpener | undefined>(opener => {
      if (type === 'share') opener?.shareRefresh?.()
      else if (type === 'shareEdit') opener?.shareModify?.({ id: param!.PostID!, index: param!.index! })
      else if (type === 'note') opener?.noteRefresh?.()
      else opener?.noteModify?.({ DiaryID: param!.ParentID ?? param!.DiaryID! })
    })
  }
  // After a lost reply the record may have been saved, so the list below loads it.
  onFresh(refreshOpener)

  return {
    param,
    type,
    isPost,
    isReady,
    isMissing,
    fileCount,
    crop,
    record,
    recommend,
    setRegion,
    loadRecord,
    upload,
    isUploading,
    save
  }
}
