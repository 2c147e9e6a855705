/*
 * Takes the calls of the Java activity and passes them on to the game. Some are answered with a
 * fixed value or with one from Deployment or UserSettings, and others put text from the host into
 * UserSettings. Events of the web view and the video screen go to their singletons, which post
 * them, so that the callbacks run later on the engine thread. For the other calls nothing here
 * changes threads: they start on whichever thread the host uses.
 */
#include "game/platform/host/ActivityEntries.h"

#include "engine/audio/AudioEngine.h"
#include "engine/device/Jni.h"
#include "game/base/Deployment.h"
#include "game/platform/host/WebView.h"
#include "game/platform/host/YouTubePlayer.h"
#include "game/platform/links/UrlScheme.h"
#include "game/platform/sdk/AndroidSupport.h"
#include "game/userdata/settings/UserSettings.h"

using engine::jni::newString;
using engine::jni::toString;
using korvan::Deployment;
using korvan::UserSettings;

// The package is a folder that the host names to engine::files, so its asset manager isn't needed.
void KORVAN_ACTIVITY_ENTRY(setupLocalStorage)(JNIEnv*, jclass, jobject, jobject)
{
    // Only the audio engine is started here; both objects that the host passes stay unused.
    engine::AudioEngine::start();
}

void KORVAN_ACTIVITY_ENTRY(nativeOnActivityResult)(
    JNIEnv*, jclass, jobject activity, jint requestCode, jint resultCode, jobject data)
{
    gpg::AndroidSupport::OnActivityResult(activity, requestCode, resultCode, data);
}

jstring KORVAN_ACTIVITY_ENTRY(getHockeyAppId)(JNIEnv* env, jclass)
{
    return newString(env, Deployment::current().crashReportAppId);
}

jstring KORVAN_ACTIVITY_ENTRY(getStorvexPaymentAppId)(JNIEnv* env, jclass)
{
    return newString(env, Deployment::current().paymentAppId);
}

jstring KORVAN_ACTIVITY_ENTRY(getStorvexPaymentAppSecret)(JNIEnv* env, jclass)
{
    return newString(env, Deployment::current().paymentAppSecret);
}

jstring KORVAN_ACTIVITY_ENTRY(getStorvexModerationAppId)(JNIEnv* env, jclass)
{
    return newString(env, Deployment::current().moderationAppId);
}

jstring KORVAN_ACTIVITY_ENTRY(getStorvexModerationAppSecret)(JNIEnv* env, jclass)
{
    return newString(env, Deployment::current().moderationAppSecret);
}

jstring KORVAN_ACTIVITY_ENTRY(getUserIdForHockey)(JNIEnv* env, jclass)
{
    return newString(env, UserSettings::getUserIdForHockey());
}

jboolean KORVAN_ACTIVITY_ENTRY(enableBreakPad)(JNIEnv*, jclass)
{
    // A fixed answer, the same for every deployment and user.
    return JNI_TRUE;
}

jboolean KORVAN_ACTIVITY_ENTRY(isTestUserForStorvex)(JNIEnv*, jclass)
{
    return JNI_FALSE;
}

void KORVAN_ACTIVITY_ENTRY(setSerialCode)(JNIEnv* env, jclass, jstring name, jstring code)
{
    UserSettings::setSerialCode(toString(env, name), toString(env, code));
}

void KORVAN_ACTIVITY_ENTRY(setDavoziToken)(JNIEnv* env, jclass, jstring token)
{
    UserSettings::setDavoziToken(toString(env, token));
}

void KORVAN_ACTIVITY_ENTRY(setDavoziAuthStatus)(JNIEnv* env, jclass, jstring status)
{
    UserSettings::setDavoziAuthStatus(toString(env, status));
}

void KORVAN_ACTIVITY_ENTRY(setFriendRequestIds)(JNIEnv* env, jclass, jstring ids)
{
    UserSettings::setFriendRequestIds(toString(env, ids));
}

jboolean KORVAN_ACTIVITY_ENTRY(isFromDavozi)(JNIEnv* env, jclass, jstring first, jstring second, jstring checksumText)
{
    // The third text must be whole, "checksum=" and 40 uppercase hex digits, because it is
    // compared as one string with the one computed from the first two.
    return korvan::UrlScheme::isFromDavozi(toString(env, first), toString(env, second), toString(env, checksumText));
}

void KORVAN_ACTIVITY_ENTRY(onPageStarted)(JNIEnv*, jclass)
{
    // Returns before the callback has run, so the host can't count on its effects yet.
    WebView::getInstance()->onPageStarted();
}

void KORVAN_ACTIVITY_ENTRY(onPageFinished)(JNIEnv*, jclass)
{
    WebView::getInstance()->onPageFinished();
}

void KORVAN_ACTIVITY_ENTRY(onError)(JNIEnv*, jclass)
{
    WebView::getInstance()->onError();
}

void KORVAN_ACTIVITY_ENTRY(onWebViewDismiss)(JNIEnv*, jclass)
{
    WebView::getInstance()->onWebViewDismiss();
}

void KORVAN_ACTIVITY_ENTRY(onNativeBridge)(JNIEnv* env, jclass, jstring message)
{
    // The message becomes a std::string of our own first: the Java reference ends with this call,
    // but the callback runs later.
    WebView::getInstance()->onNativeBridge(toString(env, message));
}

void KORVAN_ACTIVITY_ENTRY(onYouTubeResult)(JNIEnv* env, jclass, jstring event)
{
    // One entry serves all the video events; the text names which one it was.
    YouTubePlayer::getInstance()->onYouTubeResult(toString(env, event));
}
