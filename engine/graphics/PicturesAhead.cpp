#include "engine/graphics/PicturesAhead.h"

#include "engine/dispatch/Group.h"
#include "engine/files/Files.h"
#include "engine/files/UnusableFiles.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/formats/Jpeg.h"
#include "engine/graphics/formats/Png.h"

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
        std::call_once(once, [this] {
            image = Image::load(path);
            if (image)
                image->premultiply();
        });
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

std::optional<Size> PicturesAhead::measure(const std::string& path)
{
    const auto file = files::read(path);
    auto size = !file ? std::nullopt : isJpeg(*file) ? measureJpeg(*file) : measurePng(*file);
    if (!size)
        files::reportUnusable("picture", path);
    return size;
}

std::optional<Size> PicturesAhead::start(const std::string& path)
{
    const auto size = measure(path);
    if (!size)
        return std::nullopt;

    const auto decoding = decodings[path] = std::make_shared<Decoding>(path);
    if (Renderer::getInstance().isRasterizing()) {
        helpers().async([weak = std::weak_ptr(decoding)] {
            if (const auto wanted = weak.lock())
                wanted->run();
        });
    }
    return size;
}

std::optional<Image> PicturesAhead::load(const std::string& path)
{
    auto begun = decodings.extract(path);
    return begun ? begun.mapped()->take() : Image::load(path);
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
