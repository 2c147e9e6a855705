/*
 * Draws the old scene once into a texture and then lays that picture, or black, over whatever was
 * drawn before. The constructor takes the picture, so the old scene isn't needed afterwards.
 * `step` moves the time on, and `draw` and `isDone` only read it.
 */
#include "engine/scene/SceneChange.h"

#include "engine/frame/Scheduler.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Node.h"
#include "engine/scene/View.h"

#include <limits>

namespace engine {

namespace {

// As fine as the display.
Ref<Texture> createScreen()
{
    const Size pixels = View::getInstance().getViewport().size;
    // One factor for both sides keeps the ratio: a viewport twice as long as the limit gives a
    // texture of half its width and height.
    const float share = std::min(1.f, Image::LONGEST_SIDE / std::max(pixels.width, pixels.height));
    return Texture::createBlank(static_cast<int>(pixels.width * share), static_cast<int>(pixels.height * share));
}

void cover(Renderer& renderer, Material material, Color color, float opacity)
{
    constexpr Rect UPSIDE_DOWN{ 0, 1, 1, -1 }; // as drawing leaves a texture
    // `elapsed` can run past the end, which makes 1 - progress negative, and such a float has no
    // defined value as a uint8_t.
    Rgba tint = withAlpha(color, static_cast<uint8_t>(std::clamp(opacity, 0.f, 1.f) * 255));
    renderer.draw(material, Quad::covering({ {}, visibleSize() }, UPSIDE_DOWN, tint), Transform(),
        std::numeric_limits<float>::max());
}

}

SceneChange::SceneChange(Transition transition, Node& oldScene)
    : transition(transition)
    , lastPicture(createScreen())
{
    Renderer& renderer = Renderer::getInstance();
    if (!renderer.isRasterizing())
        return;
    renderer.drawInto(*lastPicture, visibleSize(), withAlpha(Color::BLACK, 255), [&] {
        oldScene.visit(renderer, {}, false);
        // Adding black changes no colour, but fills the holes that shadows have eaten into the alpha.
        cover(renderer, { .blend = Blend::ADDITIVE }, Color::BLACK, 1);
    });
}

SceneChange::~SceneChange() = default;

bool SceneChange::isDone() const
{
    return elapsed + TIME_TOLERANCE >= transition.seconds;
}

void SceneChange::draw(Renderer& renderer) const
{
    float progress = elapsed / transition.seconds;
    if (transition.kind == Transition::Kind::CrossFade)
        return cover(renderer, { lastPicture }, Color::WHITE, 1 - progress);

    // At progress 0.25 the black is 1 - |0.5 - 1| = 0.5. At 0.5 it is 1, which hides the switch
    // from the picture to the new scene.
    if (progress < 0.5f)
        cover(renderer, { lastPicture }, Color::WHITE, 1);
    cover(renderer, {}, Color::BLACK, 1 - std::abs(2 * progress - 1));
}

}
