#pragma once

#include <jni.h>

namespace gpg {

// The store's games service, which signs the player in through screens of its own and has to hear how they ended.
class AndroidSupport {
public:
    // On the host's thread and inside its call: the two objects are valid no longer than that.
    static void OnActivityResult(jobject activity, int requestCode, int resultCode, jobject data);
};

}
