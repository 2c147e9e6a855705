/*
 * Keeps one texture per path, filled either at once by load or in the background by loadAsync. A
 * background request goes through a serial queue, whose result returns to the engine queue, where
 * finishLoading stores the texture, uploads it and runs the waiting callbacks. Requests for a path
 * already under way join its entry in `loadings`, so the file isn't decoded twice side by side.
 */
#include "engine/graphics/TextureCache.h"

#include "engine/dispatch/Queue.h"
#include "engine/files/UnusableFiles.h"
#include "engine/graphics/PicturesAhead.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/gl/Driver.h"

namespace engine {

namespace {
Queue& decodingQueue()
{
    return serialQueue("Textures");
}

// Serves as the predicate of the erase_if calls: it drops what PicturesAhead has for the path
// while the key still exists, then passes the decision through.
bool dropIf(const std::pair<const std::string, Ref<Texture>>& entry, bool isGoing)
{
    if (isGoing)
        PicturesAhead::drop(entry.first);
    return isGoing;
}
}

TextureCache& TextureCache::getInstance()
{
    static TextureCache instance;
    return instance;
}

Ref<Texture> TextureCache::load(const std::string& path)
{
    if (Texture* known = find(path))
        return known;
    auto picture = PicturesAhead::start(path);
    return picture ? add(path, std::move(*picture)) : nullptr;
}

// Null when the picture is compressed in a way that this graphics card can't read.
Ref<Texture> TextureCache::add(const std::string& path, Picture picture)
{
    if (picture.compression && !gl::canDecompress(picture.compression)) {
        PicturesAhead::drop(path);
        files::reportUnusable("picture", path);
        return nullptr;
    }
    return textures[path] = make<Texture>(std::move(picture), path);
}

void TextureCache::loadAsync(const std::string& path, Callback onLoaded)
{
    if (Ref<Texture> known = find(path)) {
        if (onLoaded)
            onLoaded(known);
        return;
    }

    // An entry that exists is left as it is, so a second request only adds its callback. Only the
    // first starts a decoding.
    auto [loading, isNew] = loadings.try_emplace(path);
    if (onLoaded)
        loading->second.callbacks.push_back(std::move(onLoaded));
    if (isNew)
        decodeInBackground(path);
}

void TextureCache::waitForDecoding()
{
    // The queue is serial, so an empty task gets its turn after every decoding queued before it.
    decodingQueue().sync([] {});
}

void TextureCache::decodeInBackground(const std::string& path)
{
    // The reader is chosen here, on the engine thread, and travels with the task, as does a copy
    // of the path.
    decodingQueue().async([this, path,
                              read = Renderer::getInstance().isRasterizing() ? Picture::load : Picture::measure] {
        engineQueue().async([this, path, picture = read(path)]() mutable { finishLoading(path, std::move(picture)); });
    });
}

void TextureCache::finishLoading(const std::string& path, std::optional<Picture> picture)
{
    // The flag is cleared before the file is read again, and the entry keeps its callbacks for the
    // next round.
    if (std::exchange(loadings[path].isStale, false))
        return decodeInBackground(path);

    // load may have added the texture while the background was at work; that one is kept and the
    // decoded picture is discarded.
    Ref<Texture> texture = find(path);
    if (!texture && picture)
        texture = add(path, std::move(*picture));
    if (texture)
        Renderer::getInstance().upload(*texture);
    // The entry leaves the map before the callbacks run, so one that asks for the same path again
    // can't change the list being walked.
    auto loading = loadings.extract(path);
    for (const Callback& callback : loading.mapped().callbacks)
        callback(texture);
}

Texture* TextureCache::find(const std::string& path) const
{
    auto found = textures.find(path);
    return found == textures.end() ? nullptr : found->second.get();
}

void TextureCache::remove(const std::string& path)
{
    // The picture under way may come from the old file, so finishLoading is told to decode once
    // more.
    if (auto loading = loadings.find(path); loading != loadings.end())
        loading->second.isStale = true;
    PicturesAhead::drop(path);
    textures.erase(path);
}

void TextureCache::remove(const Texture* texture)
{
    std::erase_if(textures, [texture](const auto& entry) { return dropIf(entry, entry.second.get() == texture); });
}

void TextureCache::removeUnused()
{
    // A count of 1 means that the map holds the last reference.
    std::erase_if(textures, [](const auto& entry) { return dropIf(entry, entry.second->getReferenceCount() == 1); });
}

void TextureCache::removeAll()
{
    std::erase_if(textures, [](const auto& entry) { return dropIf(entry, true); });
}

}
