/*
 * Remembers textures that are drawn into, without keeping them alive, so that keepAll can copy
 * their pixels to memory and restore can hand them back.
 */
#include "engine/graphics/drawings.h"

#include "engine/graphics/Renderer.h"

namespace engine::drawings {

namespace {

struct Drawing {
    WeakRef<Texture> texture;
    Image kept;
};

std::vector<Drawing> all;

}

void add(Texture& texture)
{
    // Entries of textures that have died go whenever one is added, so the list doesn't grow with
    // them.
    std::erase_if(all, [](const Drawing& drawing) { return !drawing.texture.lock(); });
    all.push_back({ &texture, {} });
}

void keepAll()
{
    for (Drawing& drawing : all) {
        if (const auto texture = drawing.texture.lock()) {
            drawing.kept = Renderer::getInstance().read(*texture);
            drawing.kept.flipVertically();
        }
    }
}

Image restore(const Texture& texture)
{
    for (Drawing& drawing : all) {
        // The kept pixels are moved out, so they are handed over once and their memory isn't held
        // here any longer.
        if (!drawing.kept.isEmpty() && drawing.texture.lock() == &texture)
            return std::exchange(drawing.kept, {});
    }
    return Image(static_cast<int>(texture.getContentSize().width), static_cast<int>(texture.getContentSize().height));
}

}
