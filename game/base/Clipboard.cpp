/*
 * Hands the text to a static Java method that takes one string and returns nothing.
 */
#include "game/base/Clipboard.h"

#include "engine/device/Jni.h"

namespace korvan {

void Clipboard::copy(const std::string& text)
{
    engine::jni::callStatic("net/quorlith/velmoria/KorvanActivity", "copyClipboard", "(Ljava/lang/String;)V", text);
}

}
