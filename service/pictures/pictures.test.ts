import { readdirSync } from 'node:fs'
import { expect, test } from 'vitest'
import { contentPicture, namedPicture, tables } from '.'
import { documents, media } from './media'

/** The pictures that the app's screens use. */
const asked = `
account_add_bank_card.png account_bank_card.png account_bg.png account_upload.png add_picture.png add_video.png address_del.png address_edit.png
aftersale-step.png afterservice_order_cancel.png afterservice_order_finish.png afterservice_order_wait.png alreadyImg.png app_share_agricultural.jpg
app_share_collect.jpg app_share_group.jpg app_share_plan.jpg app_share_weather.jpg apply_join.png ask_video_img1.png ask_video_img2.png ask_video_img3.png
audio_advance.png audio_bgimg.png audio_circulate.png audio_collect_list.png audio_icon.png audio_icon_inlet.png audio_like_list.png audio_list.png
audio_list_icon.png audio_num.png audio_refund.png audio_sort.png audio_speed_icon.png audio_start.png audio_suspend.png audio_time_list.png
back_chatgroup.png back_consult.png bg_question.png bgimg_suggestion.png block_icon.png chat_add.png chat_audio_mask.png chat_audio_mask_slide.png
chat_audio_pause.png chat_audio_play.gif chat_block.png chat_cancel_prohibit.png chat_change_txt.png chat_choose_goods.png chat_choose_photo.png
chat_copy.png chat_del.png chat_del_ed.png chat_doubt_del.png chat_keyboard.png chat_kick.png chat_menu2.png chat_multiple.png chat_multiple_selected.png
chat_photo.png chat_prohibit.png chat_quote.png chat_record.png chat_save_photo.png chat_set.png chat_smile.png chat_speack_in.gif chat_speack_out.gif
chat_speech.png chat_ticket_bg.png chat_withdraw.png choiceImg.jpg classify.png close_x.png collect_popup.png collect_popup_close.png comment_checked.png
comment_default.png computed_icon1.png computed_icon2.png consult_warn_01.png contraryIcon.png contrary_icon.png coupon_description.png coupon_expire.png
coupon_used.png crop_bg.png crop_group.png crop_seek.png crying_face_icon.png custom_icon.png customer_icon.png day_bgimg.png delete_account.png
delete_account_notice.png experience_order.png experience_status_icon.png feedback_status_icon.png fixed_exchange.png fixed_finish.png fixed_seek.png
gather_bgimg.png get_ticket_img.png go_index.png go_top.png goback.png goback_white.png good-detail-draw-bg.png good-detail-killing-bg.png
good-detail-killing.png good_detail_activity.png good_detail_group.png goods-lose-efficacy.png group_set_add.png group_set_del.png has_receive.png
head_more.png head_more_white.png head_share.png icon_Lianyin.png icon_Notonline.png icon_add_weather.png icon_append.png icon_audio.png icon_closeVoice.png
icon_customized.png icon_delimg.png icon_delmax.png icon_douyin.png icon_early_warning.png icon_edit.png icon_extreme.png icon_hear.png
icon_high_temperature.png icon_home_sunrise.png icon_home_sunset.png icon_hourglass.png icon_img_prompt.png icon_join_group.png icon_kuaishou.png
icon_like.png icon_like1.png icon_low_temperature.png icon_lower_temperature.png icon_manage_weather.png icon_microphone.png icon_my_title.png
icon_online.png icon_play.png icon_precipitation.png icon_read.png icon_record.png icon_reject.png icon_release.png icon_screen.png icon_search.png
icon_selected.png icon_service.png icon_service_add.png icon_service_class.png icon_share.png icon_strong_wind.png icon_success.png icon_suggestion.png
icon_suspend.png icon_weather_add.png icon_weather_humidity.png icon_weather_rain.png icon_weather_sunrise.png icon_weather_sunset.png
icon_weather_warning.png icon_weather_wind.png identify_icon.png ill_empty.png index_about.png index_bulletin.png index_collect_banner.png index_diary.png
index_group.png index_guide1.png index_guide2.png index_invitation_icon.png index_mall.png index_pesticide.png index_service.png index_share_bg.jpg
index_share_bg.png index_swiper1.png index_swiper2.jpg invite_bgimg.png invite_calculator.png invite_chat.png invite_consult.png invite_diary.png
invite_share.png invoice_already.png invoice_wait.png invoiced.png list_icon.png loading.gif login_head_bg.png login_phone_checked.png logistics-copy.png
logistics.png logo.png mall-festival-activity.png mallIcon.png mall_activity_close.png mall_cart.png mall_head_bg.png mall_icon_search.png
mall_shoppingCart.png map_icon.png mass_cart.png mass_success.png member_rank1.png member_rank2.png member_rank3.png member_rank4.png member_rank5.png
member_rank6.png message_add.png message_notice_num.png my-service_bgimg.png my_address.png my_after_sales.png my_authentication.png my_bank_card.png
my_benefit.png my_bg1.png my_bg2.png my_bound.png my_browsing_products.png my_card_bgimg.png my_certified.png my_close_balance.png my_collect.png
my_complete.png my_coupon.png my_crop.png my_croppage.png my_customer.png my_delivery.png my_evaluate.png my_examine_fail.png my_examine_success.png
my_examine_treat.png my_follow_products.png my_friend.png my_gather.png my_identify.png my_income_confirm.png my_integral.png my_invoice.png my_message.png
my_notice.png my_open_balance.png my_payment.png my_performance.png my_plan1.jpg my_plan2.jpg my_plan3.jpg my_plan4.jpg my_plan_img.png my_platform.png
my_recharge.png my_recharge_account.png my_reject.png my_release.png my_review.png my_send.png my_service.png my_set.png my_setup.png my_shopcart.png
my_statistics.png my_suggestion.png my_transaction.png my_wait_auth.png my_wait_cord.png my_withdrawal.png nextImg.png night_bgimg.png no_address.png
no_cart.png no_concern.png no_coupon.png no_data.png no_evaluate.png no_fans.png no_follow.png no_follow_crop.png no_goods.png no_information.png
no_invoice.png no_like.png no_logistics.png no_message.png no_note.png no_notice.png no_order.png no_record.png notdata_order.png notice_del.png
notinvoiced.png order-bottom-tag.png order_detail_bgimg.png order_identify.png pages_delete_img.png pages_evaluate.png pages_evaluate_check.png
pages_follow.png pages_hook.png pages_not_follow.png pages_payment_success.png pages_sort_asc.png pages_sort_desc.png payment-bgImg.png paystate_success.png
personal_exchange_good.png personal_return_good.png personal_rignt_icon.png platform_phone.png points_order.png poster.png preview_icon_col.png
preview_icon_col1.png preview_icon_like.png preview_icon_like1.png preview_icon_view_col.png preview_icon_view_col1.png preview_icon_view_com.png
preview_icon_view_like.png preview_icon_view_like1.png preview_icon_wexin.png privacyIco.png product_detail_customer.png product_detail_shopcar.png
project_logo.png radio_not_checked.png rank_icon1.png rank_icon10.png rank_icon2.png rank_icon3.png rank_icon4.png rank_icon5.png rank_icon7.png
rank_icon8.png rank_icon9.png rank_rules.png reach_limit_icon.png received_icon.png refund_status_icon.png registerIco.png right_link_bg.png
sale_exchange.png sale_return.png screenIcon.png search-list-empty.png share_picture_bg.png share_screen_icon.png shirt_receive_yet.png shot_ask.png
show_both.png signImg.png smiling_face_icon.png sort_default.png speack_add_group.png statistics_bg.png storeIcon.png suggestion_icon.png switch_down.png
tabbar_home.png tabbar_home_check.png tabbar_mall.png tabbar_mall_check.png tabbar_message.png tabbar_message_check.png tabbar_mine.png tabbar_mine_check.png
tabbar_share.png tabbar_share_check.png takephoto_ask_img1.png takephoto_ask_img2.png takephoto_ask_img3.png takephoto_ask_img4.png timeout_status_icon.png
upMore.png upload_mp4_img.png user_default.jpg versionUp.png waitImg.png weather_bgimg.png weather_guide.png weather_warn_icon.png wechat.png white_right.png
yet_identify.png
`
  .trim()
  .split(/\s+/)

/** Returns what would keep a browser from drawing an SVG: an unclosed tag, a bare "&" or an invalid number. */
function fault(svg: string | undefined): string | undefined {
  if (!svg?.startsWith('<svg xmlns="http://www.w3.org/2000/svg" width=')) return 'no picture'
  const wrong = svg.match(/.{0,40}(NaN|undefined|Infinity|&(?!#?\w+;)).{0,40}/)?.[0]
  if (wrong) return wrong
  const open: string[] = []
  for (const [tag, close, name, self] of svg.matchAll(/<(\/?)([\w:]+)(?:\s+[\w:-]+="[^"<]*")*\s*(\/?)>|</g)) {
    if (!name) return 'a broken tag'
    if (close && open.pop() !== name) return `${tag} closes another tag`
    if (!close && !self) open.push(name)
  }
  return open.length ? `${open.join(' ')} stays open` : undefined
}
const faults = (paths: string[], draw: (path: string) => string | undefined) =>
  paths.map(path => `${path}: ${fault(draw(path)) ?? 'fine'}`).filter(line => !line.endsWith(': fine'))

test('named pictures: every picture that the app uses exists, in any folder', () => {
  expect(faults(asked, path => namedPicture(`static/${path}`))).toEqual([])
  const names = tables.flatMap(table => Object.keys(table))
  expect(names.filter((name, place) => names.indexOf(name) !== place)).toEqual([])
  expect(namedPicture('theme/goback.png')).toBe(namedPicture('goback.png'))
})

test('content pictures: the path determines the drawing and its size', () => {
  const subjects =
    `tomato cucumber pepper potato corn rice wheat apple grape citrus strawberry watermelon peanut cabbage cotton tea peach pear banana
    garlic onion eggplant soybean greenhouse tractor seedling pest disease irrigation farmer market rain harvest`.split(
      /\s+/
    )
  const kinds = 'fertiliser pesticide fungicide herbicide foliar seed tool film drip regulator trap combo'.split(' ')
  const numbers = Array.from({ length: 40 }, (_, index) => index + 1)
  const paths = [
    ...subjects.flatMap(subject => [
      `crop/${subject}.png`,
      ...numbers.slice(0, 8).map(n => `photo/${subject}-${n}-690x460.jpg`)
    ]),
    ...kinds.flatMap(kind => [`goodsdetail/${kind}-2.jpg`, ...numbers.slice(0, 8).map(n => `goods/${kind}-${n}.jpg`)]),
    ...numbers.map(n => `avatar/${n}.jpg`),
    ...'gift mass trial points season shirt book collect coupon weather'
      .split(' ')
      .flatMap(name => [`banner/${name}-702x180.jpg`, `banner/${name}-600x760.jpg`])
  ]
  expect(faults(paths, contentPicture)).toEqual([])
  expect(new Set(paths.map(contentPicture)).size).toBeGreaterThan(paths.length * 0.9)
  for (const path of ['photo/tomato-12-360x640.jpg', 'banner/gift-360x640.jpg', 'goods/foliar-2-360x640.jpg'])
    expect(contentPicture(path)).toContain('width="360" height="640"')
  expect(contentPicture('photo/pest-3-690x460.jpg')).toBe(contentPicture('photo/pest-3-690x460.jpg'))
})

test.each([
  'nothing.png',
  'constructor.png',
  'static/',
  'photo/nothing-1-10x10.jpg',
  'goods/toString-1.jpg',
  'avatar/.jpg'
])('pictures: the path %s has none', path => {
  expect(contentPicture(path) ?? namedPicture(path)).toBeUndefined()
})

test('media files: the list names exactly the files in the folder', () => {
  expect(readdirSync(new URL('media', import.meta.url)).sort()).toEqual(Object.keys({ ...media, ...documents }).sort())
})
