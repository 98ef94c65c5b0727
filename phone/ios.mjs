import { cpSync, readFileSync, writeFileSync } from 'node:fs'

const location = '用于显示当地天气和预警、确定派送地区，以及评论时显示省份。'

/** The reasons that iOS shows when it asks for a permission. */
const permissions = {
  NSCameraUsageDescription: '用于拍摄照片和视频，向老师提问、发布分享或写种植日记，以及刷脸认证。',
  NSMicrophoneUsageDescription: '用于发送语音消息、用语音记日记和拍摄有声视频，以及刷脸认证。',
  NSPhotoLibraryUsageDescription: '用于选择相册中的照片和视频，向老师提问、发布分享或写种植日记。',
  NSPhotoLibraryAddUsageDescription: '用于将海报和聊天图片保存到相册。',
  NSLocationWhenInUseUsageDescription: location,
  // Never shown. The App Store demands it, because @capacitor/geolocation could also find the position in the background.
  NSLocationAlwaysAndWhenInUseUsageDescription: location
}

const pushToken = `
    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }
`

// Capacitor passes on only the address of the link, but WeChat's plugin needs the activity to read the result of a payment.
const wechatResult = `        NotificationCenter.default.post(name: Notification.Name("capacitorContinueUserActivity"), object: ["userActivity": userActivity])
`

// The page stays upright, but the phone's own player for full-screen videos turns with the phone.
const turningPlayer = `
    func application(_ application: UIApplication, supportedInterfaceOrientationsFor window: UIWindow?) -> UIInterfaceOrientationMask { .allButUpsideDown }
`

// iPhones have no back button: a swipe from the edge of the screen goes back.
const swipeBack = `        (window?.rootViewController as? CAPBridgeViewController)?.webView?.allowsBackForwardNavigationGestures = true
`

/** Inserts lines below a line of a generated file, unless an earlier run has done so. */
function insertBelow(line, lines, file) {
  const text = readFileSync(file, 'utf8')
  if (text.includes(lines)) return
  if (!text.includes(line)) throw new Error(`${file} has no line "${line.trim()}". Below it, the app needs:\n${lines}`)
  writeFileSync(file, text.replace(line, line + lines))
}

/** Adds what the app needs and Capacitor does not generate to the project in ios/. */
export async function completeIos({ ios }, { appId, appName, version, wechatAppId, universalLink }) {
  // SceneDelegate.swift opens the app. With these entries, iOS would start it a second time, invisibly.
  const plist = 'ios/App/App/Info.plist'
  const storyboards = /\s*<key>UI(Main|Scene)StoryboardFile<\/key>\s*<string>Main<\/string>/g
  writeFileSync(plist, readFileSync(plist, 'utf8').replace(storyboards, ''))

  ios.setBundleId(null, null, appId)
  await ios.setVersion(null, null, version)
  await ios.setBuild(null, null, version)
  // WeChat's SDK crashes without this linker flag.
  ios.setBuildProperty(null, null, 'OTHER_LDFLAGS', '$(inherited) -ObjC')
  // The SDK is linked into the app. Xcode would add an empty copy of it, with which the App Store refuses the app.
  ios.setBuildProperty(null, null, 'PACKAGE_SKIP_AUTO_EMBEDDING_STATIC_BINARY_FRAMEWORKS', 'YES')
  // Only iPhones: an app that has once been published for iPads must always support them.
  ios.setBuildProperty(null, null, 'TARGETED_DEVICE_FAMILY', '1')
  await ios.setEntitlements(null, null, {
    'aps-environment': 'development',
    'com.apple.developer.associated-domains': [`applinks:${new URL(universalLink).host}`]
  })
  const infoPlist = {
    ...permissions,
    CFBundleDisplayName: appName,
    // The language of the system's menus within the app.
    CFBundleDevelopmentRegion: 'zh_CN',
    CFBundleLocalizations: ['zh_CN'],
    UIUserInterfaceStyle: 'Light',
    UISupportedInterfaceOrientations: ['UIInterfaceOrientationPortrait'],
    // The app only uses the phone's own encryption. Without this entry, App Store Connect asks about it at each upload.
    ITSAppUsesNonExemptEncryption: false,
    // Audio plays on while the phone is locked.
    UIBackgroundModes: ['audio'],
    CFBundleURLTypes: [{ CFBundleTypeRole: 'Editor', CFBundleURLName: 'weixin', CFBundleURLSchemes: [wechatAppId] }],
    LSApplicationQueriesSchemes: ['weixin', 'weixinULAPI', 'weixinURLParamsAPI']
  }
  await ios.updateInfoPlist(null, null, infoPlist, { replace: true })

  const appDelegate = 'ios/App/App/AppDelegate.swift'
  insertBelow('    var window: UIWindow?\n', pushToken, appDelegate)
  insertBelow('    var window: UIWindow?\n', turningPlayer, appDelegate)
  const sceneDelegate = 'ios/App/App/SceneDelegate.swift'
  insertBelow('        SceneDelegateProxy.shared.scene(scene, continue: userActivity)\n', wechatResult, sceneDelegate)
  insertBelow('        window?.makeKeyAndVisible()\n', swipeBack, sceneDelegate)

  const privacy = 'PrivacyInfo.xcprivacy'
  cpSync(new URL(`ios/${privacy}`, import.meta.url), `ios/App/App/${privacy}`)
  const xcode = ios.getPbxProject()
  const group = xcode.findPBXGroupKey({ path: 'App' })
  const file = xcode.addFile(privacy, group, { lastKnownFileType: 'text.xml', defaultEncoding: 4 })
  // `addFile` returns nothing if an earlier run has added the file.
  if (file) {
    file.uuid = xcode.generateUuid()
    xcode.addToPbxBuildFileSection(file)
    xcode.addToPbxResourcesBuildPhase(file)
  }
}
