/*
 * Hands the result of an activity on to a static Java method within the same call and keeps
 * neither object.
 */
#include "game/platform/sdk/AndroidSupport.h"

#include "engine/device/Jni.h"

namespace gpg {

void AndroidSupport::OnActivityResult(jobject activity, int requestCode, int resultCode, jobject data)
{
    engine::jni::callStatic("net/quorlith/velmoria/GameServices", "onActivityResult",
        "(Landroid/app/Activity;IILandroid/content/Intent;)V", activity, requestCode, resultCode, data);
}

}
