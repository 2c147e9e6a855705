#pragma once

#include "engine/graphics/Texture.h"

#include <functional>
#include <unordered_map>

namespace engine {

// The textures of picture files, by path. Dropping one here never harms those who hold it. Engine thread only.
class TextureCache {
public:
    // Gets null when the file is missing or damaged.
    using Callback = std::function<void(Texture*)>;

    static TextureCache& getInstance();

    // Null when the file is missing or damaged.
    Ref<Texture> load(const std::string& path);

    // Decodes in the background, uploads, and calls back once, on the engine thread: inside this call when the
    // texture is there. While frames aren't painted, the file is only checked.
    void loadAsync(const std::string& path, Callback onLoaded);

    // Returns when all that was asked for is decoded; the callbacks come in the next frame. For whoever counts frames.
    static void waitForDecoding();

    // Only what is there already.
    Texture* find(const std::string& path) const;

    void remove(const std::string& path);
    void remove(const Texture* texture);
    void removeUnused();
    void removeAll();

    size_t getCount() const { return textures.size(); }

private:
    // One decoding under way. It is stale when its file was dropped meanwhile, and then decodes again.
    struct Loading {
        std::vector<Callback> callbacks;
        bool isStale = false;
    };

    void decodeInBackground(const std::string& path);
    Ref<Texture> add(const std::string& path, Picture picture);
    void finishLoading(const std::string& path, std::optional<Picture> picture);

    std::unordered_map<std::string, Ref<Texture>> textures;
    std::unordered_map<std::string, Loading> loadings;
};

}
