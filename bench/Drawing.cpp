/*
 * Measures what it costs to move sprites, once against SDL's renderer and once against the engine
 * itself with fewer movers. In the first comparison, both sides take their places and tints from
 * the same two functions, so they queue the same quads. The second builds 10,000 sprites under one
 * or many parents and checks that moving a few costs much less than moving all.
 */
#include "bench/Comparison.h"
#include "engine/graphics/nodes/Sprite.h"
#include "tests/support/Stage.h"

#include <SDL.h>

using namespace engine;

namespace {

constexpr int ROUNDS = 300;
constexpr int SIDE = 16;
constexpr int SPRITES = 5000;
constexpr int TEXTURES = 8;

// Keeps each corner within 1136 by 640 and shifts it by one each frame, wrapping at the edge.
// Index 100 starts at (292, 460).
Point placeOf(int index, int frame)
{
    return { (index * 37 + frame) % 1136, (index * 11 + frame) % 640 };
}

// The casts wrap at 256, so index 300 gives a red of 44. Green changes with every frame, so the
// tint is new each time.
Color tintOf(int index, int frame)
{
    return { static_cast<uint8_t>(index), static_cast<uint8_t>(frame), 200 };
}

// Neighbours never share a texture: the worst order for batching.
class OurSprites {
public:
    OurSprites()
    {
        std::vector<Ref<Texture>> textures;
        for (int index = 0; index < TEXTURES; ++index)
            textures.push_back(Texture::create(Image(SIDE, SIDE, Rgba{})));
        for (int index = 0; index < SPRITES; ++index)
            sprites.push_back(stage.add(Sprite::createWithTexture(textures[index % TEXTURES])));
    }

    double timeFrame(int frame)
    {
        // Setting positions and tints is timed along with the stage's step.
        return bench::timeOf([&] {
            for (int index = 0; index < SPRITES; ++index) {
                sprites[index]->setPosition(placeOf(index, frame));
                sprites[index]->setColor(tintOf(index, frame));
            }
            stage.step();
        });
    }

private:
    support::Stage stage;
    std::vector<Ref<Sprite>> sprites;
};

// Timed up to the point where ours stops too: the quads are queued, and the driver hasn't been called.
class SdlSprites {
public:
    SdlSprites()
    {
        // Hints have to be set before the renderer is created. Batching is asked for by name
        // because SDL leaves it off when a driver is chosen by hint.
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
        renderer = SDL_CreateRenderer(SDL_CreateWindow("", 0, 0, 1136, 640, SDL_WINDOW_OPENGL), -1, 0);
        if (!renderer)
            throw std::runtime_error(SDL_GetError());
        for (SDL_Texture*& texture : textures) {
            texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, SIDE, SIDE);
            SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
        }
    }

    double timeFrame(int frame)
    {
        // Draws what the last call queued, before the clock starts; this call's quads wait for the
        // next one.
        SDL_RenderPresent(renderer);
        return bench::timeOf([&] {
            for (int index = 0; index < SPRITES; ++index) {
                Point place = placeOf(index, frame);
                Color tint = tintOf(index, frame);
                SDL_FRect box{ place.x, place.y, SIDE, SIDE };
                // Many sprites share a texture, so its tint has to be set again before each copy.
                SDL_SetTextureColorMod(textures[index % TEXTURES], tint.r, tint.g, tint.b);
                SDL_RenderCopyF(renderer, textures[index % TEXTURES], nullptr, &box);
            }
        });
    }

private:
    SDL_Renderer* renderer = nullptr;
    std::array<SDL_Texture*, TEXTURES> textures{};
};

// 10,000 sprites in groups of equal size, the movers spread evenly among them.
void compareFewMoversWithAll(std::string_view what, int groupCount)
{
    constexpr int NODES = 10'000;
    support::Stage stage;
    auto texture = Texture::create(Image(SIDE, SIDE, Rgba{}));
    std::vector<Ref<Sprite>> sprites;
    for (int index = 0; index < groupCount; ++index) {
        auto group = stage.add(Node::create());
        // The group count must divide 10,000 evenly, or there would be fewer sprites than the loop
        // below indexes.
        for (int member = 0; member < NODES / groupCount; ++member)
            group->addChild(sprites.emplace_back(Sprite::createWithTexture(texture)));
    }

    // Runs on through both timings, so each round gives the movers a new place.
    int frame = 0;
    auto timeMoving = [&](int movers) {
        return bench::fastestOf(ROUNDS, [&] {
            ++frame;
            // 100 movers are every 100th sprite, which in groups of 10 puts each under a different
            // parent; 10,000 movers give a step of 1.
            for (int index = 0; index < NODES; index += NODES / movers)
                sprites[index]->setPosition(placeOf(index, frame));
            stage.step();
        });
    };
    // Moving a hundredth of the sprites may take at most a fifth of the time of moving all.
    bench::compare(what, timeMoving(100), "all of them move", timeMoving(NODES), 0.2);
}

}

MEASUREMENT(MovingSprites)
{
    constexpr std::string_view WHAT = "A frame of 5,000 moving, tinted sprites of 8 textures";
    constexpr int FRAMES_PER_TURN = 4;
    OurSprites ourSprites;
    SdlSprites sdlSprites;
    double ours = INFINITY;
    double theirs = INFINITY;
    // In turns, so that both meet the same load on the machine. SDL's frames are rasterised between the timings, in
    // software, which sweeps the caches; ours get a few frames to come back from that.
    for (int frame = 0; frame < ROUNDS; ++frame) {
        theirs = std::min(theirs, sdlSprites.timeFrame(frame));
        // Round 2 draws our frames 8 to 11: the numbers go on without a gap, so the sprites move
        // in each repeat.
        for (int repeat = 0; repeat < FRAMES_PER_TURN; ++repeat)
            ours = std::min(ours, ourSprites.timeFrame(frame * FRAMES_PER_TURN + repeat));
    }
    bench::compare(WHAT, ours, "SDL2's renderer, same quads", theirs, 1);
    bench::limit(WHAT, ours, 2e-3);
}

MEASUREMENT(RestingNodes)
{
    compareFewMoversWithAll("100 of 10,000 sprites move, all under one parent", 1);
    compareFewMoversWithAll("100 of 10,000 sprites move, in groups of 10", 1000);
}
