/*
 * Measures pictures at once and has helper threads decode them before they are needed. start()
 * files a Decoding under its path, load() takes the entry out and hands over its picture, and
 * drop() and finish() deal with entries that nobody has loaded. The map has no lock, so helpers
 * never touch it; they reach a single Decoding, whose once_flag settles which thread decodes.
 */
#include "engine/graphics/PicturesAhead.h"

#include "engine/dispatch/Group.h"
#include "engine/graphics/Renderer.h"

#include <mutex>
#include <unordered_map>

namespace engine {

namespace {

// Done once, by whichever thread comes first.
class Decoding {
public:
    explicit Decoding(std::string path)
        : path(std::move(path))
    {
    }

    void run()
    {
        std::call_once(once, [this] { picture = Picture::load(path); });
    }

    std::optional<Picture> take()
    {
        run();
        return std::move(picture);
    }

private:
    const std::string path;
    std::once_flag once;
    std::optional<Picture> picture;
};

std::unordered_map<std::string, std::shared_ptr<Decoding>> decodings;

// Never destroyed: its threads may still be at work while the process ends.
Group& helpers()
{
    static auto* group = new Group;
    return *group;
}

}

std::optional<Picture> PicturesAhead::start(const std::string& path)
{
    auto measured = Picture::measure(path);
    if (!measured)
        return std::nullopt;

    const auto decoding = decodings[path] = std::make_shared<Decoding>(path);
    if (Renderer::getInstance().isRasterizing()) {
        // The weak pointer calls the work off if a drop, a load or another start of this path has
        // released the Decoding first.
        helpers().async([weak = std::weak_ptr(decoding)] {
            if (const auto wanted = weak.lock())
                wanted->run();
        });
    }
    return measured;
}

std::optional<Picture> PicturesAhead::load(const std::string& path)
{
    auto begun = decodings.extract(path);
    return begun ? begun.mapped()->take() : Picture::load(path);
}

void PicturesAhead::drop(const std::string& path)
{
    decodings.erase(path);
}

void PicturesAhead::finish()
{
    for (const auto& [path, decoding] : decodings)
        decoding->run();
}

}
