#include "engine/graphics/PicturesAhead.h"

#include "engine/dispatch/Group.h"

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
        std::call_once(once, [this] { image = Image::load(path); });
    }

    std::optional<Image> take()
    {
        run();
        return std::move(image);
    }

private:
    const std::string path;
    std::once_flag once;
    std::optional<Image> image;
};

std::unordered_map<std::string, std::shared_ptr<Decoding>> decodings;

// Never destroyed: its threads may still be at work while the process ends.
Group& helpers()
{
    static auto* group = new Group;
    return *group;
}

}

PicturesAhead::PicturesAhead(std::vector<std::string> paths)
{
    for (std::string& path : paths) {
        const auto [entry, isNew] = decodings.try_emplace(path);
        if (!isNew)
            continue;
        entry->second = std::make_shared<Decoding>(path);
        helpers().async([weak = std::weak_ptr(entry->second)] {
            if (const auto wanted = weak.lock())
                wanted->run();
        });
        started.push_back(std::move(path));
    }
}

PicturesAhead::~PicturesAhead()
{
    for (const std::string& path : started)
        decodings.erase(path);
}

std::optional<Image> PicturesAhead::load(const std::string& path)
{
    auto begun = decodings.extract(path);
    return begun ? begun.mapped()->take() : Image::load(path);
}

}
