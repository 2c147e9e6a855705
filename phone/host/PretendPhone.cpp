// The native half of PretendPhone.java. With the game it shares only the thread that draws, and its context.
#include "desktop/Exit.h"
#include "desktop/GlSurface.h"
#include "engine/device/Jni.h"
#include "engine/graphics/Image.h"

#include <GLES2/gl2.h>

#define PHONE_ENTRY(name) Java_net_quorlith_velmoria_PretendPhone_##name

namespace {
std::unique_ptr<desktop::GlSurface> screen;
}

extern "C" {

JNIEXPORT jboolean PHONE_ENTRY(openScreen)(JNIEnv*, jclass, jint width, jint height)
{
    // The old screen goes first. A plain assignment would open the new one while the old still
    // exists.
    screen = nullptr;
    screen = desktop::GlSurface::openOffscreen({ width, height });
    return screen != nullptr;
}

JNIEXPORT jboolean PHONE_ENTRY(savePicture)(JNIEnv* env, jclass, jstring file)
{
    // Needs a screen that openScreen has opened.
    const engine::Size size = screen->getPixelSize();
    engine::Image picture(static_cast<int>(size.width), static_cast<int>(size.height));
    // At four bytes a pixel each row is a multiple of 4 long, so OpenGL's default packing leaves
    // no gaps between rows.
    glReadPixels(0, 0, picture.getWidth(), picture.getHeight(), GL_RGBA, GL_UNSIGNED_BYTE, picture.getRow(0));
    // OpenGL gives the bottom row first, and a PNG starts with the top one.
    picture.flipVertically();
    picture.setHasAlpha(false);
    return picture.savePng(engine::jni::toString(env, file));
}

JNIEXPORT void PHONE_ENTRY(finishFrame)(JNIEnv*, jclass)
{
    glFinish();
}

JNIEXPORT void PHONE_ENTRY(killProcess)(JNIEnv*, jclass)
{
    desktop::exitProcess(0);
}
}
