#include "engine/device/Jni.h"
#include "game/platform/host/HostActivity.h"

// Called by the VM while Java loads the library.
extern "C" JNIEXPORT jint JNI_OnLoad(JavaVM* vm, void*)
{
    engine::jni::setJavaVm(vm);
    engine::jni::keepClassLoaderOf(korvan::activity::CLASS_PATH);
    return JNI_VERSION_1_4;
}
