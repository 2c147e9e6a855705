#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"

#include <functional>

namespace korvan {

// A scene or dialog of an upper area, for a caller that fetches its files and puts it on the stage itself.
// See game/Openers.h.
template <class Screen, class... Details>
struct ScreenMaker {
    std::function<void(AssetNames& files, const Details&...)> addAssets;
    std::function<engine::Ref<Screen>(const AssetToken&, const Details&...)> create;
};

}
