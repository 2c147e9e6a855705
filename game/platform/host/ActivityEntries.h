#pragma once

#include <jni.h>

// The native methods of the host activity. The host calls them on any of its threads.
#define KORVAN_ACTIVITY_ENTRY(name) Java_net_quorlith_velmoria_KorvanActivity_##name

extern "C" {

// Start-up
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(setupLocalStorage)(JNIEnv*, jclass, jobject context, jobject assetManager);

// Another screen of the phone has ended
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(nativeOnActivityResult)(
    JNIEnv*, jclass, jobject activity, jint requestCode, jint resultCode, jobject data);

// Settings of the host's own SDKs
JNIEXPORT jstring KORVAN_ACTIVITY_ENTRY(getHockeyAppId)(JNIEnv*, jclass);
JNIEXPORT jstring KORVAN_ACTIVITY_ENTRY(getStorvexPaymentAppId)(JNIEnv*, jclass);
JNIEXPORT jstring KORVAN_ACTIVITY_ENTRY(getStorvexPaymentAppSecret)(JNIEnv*, jclass);
JNIEXPORT jstring KORVAN_ACTIVITY_ENTRY(getStorvexModerationAppId)(JNIEnv*, jclass);
JNIEXPORT jstring KORVAN_ACTIVITY_ENTRY(getStorvexModerationAppSecret)(JNIEnv*, jclass);
JNIEXPORT jstring KORVAN_ACTIVITY_ENTRY(getUserIdForHockey)(JNIEnv*, jclass);
JNIEXPORT jboolean KORVAN_ACTIVITY_ENTRY(enableBreakPad)(JNIEnv*, jclass);
JNIEXPORT jboolean KORVAN_ACTIVITY_ENTRY(isTestUserForStorvex)(JNIEnv*, jclass);

// What other apps have handed to the host
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(setSerialCode)(JNIEnv*, jclass, jstring name, jstring code);
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(setDavoziToken)(JNIEnv*, jclass, jstring token);
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(setDavoziAuthStatus)(JNIEnv*, jclass, jstring status);
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(setFriendRequestIds)(JNIEnv*, jclass, jstring ids);
JNIEXPORT jboolean KORVAN_ACTIVITY_ENTRY(isFromDavozi)(JNIEnv*, jclass, jstring, jstring, jstring checksumText);

// Events of the web view and the video screen
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(onPageStarted)(JNIEnv*, jclass);
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(onPageFinished)(JNIEnv*, jclass);
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(onError)(JNIEnv*, jclass);
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(onWebViewDismiss)(JNIEnv*, jclass);
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(onNativeBridge)(JNIEnv*, jclass, jstring message);
JNIEXPORT void KORVAN_ACTIVITY_ENTRY(onYouTubeResult)(JNIEnv*, jclass, jstring event);
}
