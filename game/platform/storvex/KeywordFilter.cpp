#include "game/platform/storvex/KeywordFilter.h"

#include "engine/device/Jni.h"

namespace storvex {

void KeywordFilter::resetAuthorization() const
{
    engine::jni::getSingleton("net.olvane.storvex.moderation.KeywordFilter").call("resetAuthorization", "()V");
}

}
