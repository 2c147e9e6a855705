#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"
#include "game/base/Opener.h"

namespace korvan {

// A scene or dialog of an upper area, for a caller that fetches its files and puts it on the stage itself.
// Unfilled, it needs no files and makes nothing. See game/Openers.h.
template <class Screen, class... Details>
struct ScreenMaker {
    const char* name;
    Question<void(AssetNames& files, const Details&...)> addAssets{};
    Question<engine::Ref<Screen>(const AssetToken&, const Details&...)> create{};

    // As `create`, but the log says when nothing came of it.
    engine::Ref<Screen> make(const AssetToken& token, const Details&... details) const
    {
        engine::Ref<Screen> screen = create(token, details...);
        if (!screen)
            engine::logWarning("Nothing opens \"{}\"", name);
        return screen;
    }
};

}
