#pragma once

#include <jni.h>

// The native methods of the view that shows the game on a phone. The thread that draws it is the engine's: all calls
// come on it, with its OpenGL context current.
#define KORVAN_VIEW_ENTRY(name) Java_net_quorlith_velmoria_KorvanView_##name

extern "C" {

// Once, before all others: the file of the deployment's settings, the folder that the application's package was
// unpacked into, and the file in which the game keeps its own settings. False when one of them can't be used.
JNIEXPORT jboolean KORVAN_VIEW_ENTRY(open)(JNIEnv*, jclass, jstring deployment, jstring package, jstring settings);

// There is a new context, and all that lay in the last one is gone.
JNIEXPORT void KORVAN_VIEW_ENTRY(surfaceCreated)(JNIEnv*, jclass, jfloat dotsPerInch);

// The surface has this size in pixels. The first that lies on its side launches the game, or one that has stood upright
// for a second. False when it can't run.
JNIEXPORT jboolean KORVAN_VIEW_ENTRY(surfaceChanged)(JNIEnv*, jclass, jint width, jint height);

// Plays and draws a frame. Where the display asks for more than 60 a second, it waits for its turn first. False once
// the game has ended, and the host should close.
JNIEXPORT jboolean KORVAN_VIEW_ENTRY(drawFrame)(JNIEnv*, jclass);

// What a MotionEvent says of one finger: its action, the pixel, counted from the top left, and the event's time.
JNIEXPORT void KORVAN_VIEW_ENTRY(touch)(
    JNIEnv*, jclass, jint action, jint finger, jfloat x, jfloat y, jlong milliseconds);

// A key was released, by its KeyEvent code. The game knows the back, enter and delete keys.
JNIEXPORT void KORVAN_VIEW_ENTRY(releaseKey)(JNIEnv*, jclass, jint code);

// What a keyboard has written.
JNIEXPORT void KORVAN_VIEW_ENTRY(type)(JNIEnv*, jclass, jstring text);

// The way to the background and back. Nothing is drawn and no sound is heard in between.
JNIEXPORT void KORVAN_VIEW_ENTRY(pause)(JNIEnv*, jclass);
JNIEXPORT void KORVAN_VIEW_ENTRY(resume)(JNIEnv*, jclass);
}
