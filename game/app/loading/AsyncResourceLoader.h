#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"

#include <functional>
#include <vector>

namespace korvan {

// Decodes textures, animations and layouts into their caches in the background, so that building a screen from them
// stalls no frame. The callback runs once, after the last of them, whether they could be read or not; inside the
// initialisation when nothing has to wait. Its owner keeps it: a loader that is dropped calls nothing.
class AsyncResourceLoader : public engine::RefCounted {
public:
    using Callback = std::function<void()>;

    static engine::Ref<AsyncResourceLoader> create() { return engine::make<AsyncResourceLoader>(); }

    // The pictures among these files and among all that they need.
    static std::vector<std::string> findPictures(const AssetNames& files);

    // Sorts `names` and removes what is there twice.
    bool initWithVector(const AssetToken& token, Callback onLoaded, std::vector<std::string>* names);
    bool initWithFiles(const AssetToken& token, Callback onLoaded, const std::vector<std::string>& names);

private:
    bool startLoadingAsync(const AssetToken& token, const std::string& name);
    void callbackIfFinished();

    Callback callback;
    int expectedCount = 0;
    int finishedCount = 0;
    bool allStarted = false;
};

}
