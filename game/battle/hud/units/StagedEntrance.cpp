/*
 * Stages the entrance in two phases. At first the clock leads: the constructor queues darken()
 * and, once the road has had time to sink, rise(). From then on the events of the effects lead,
 * through showUnit() and perhaps introduce() and waitForTap(), to finish(), which gives the
 * picture away. Everything moves only in step(), so the owner has to call it every frame, and
 * after finish() too for as long as the shade should fade.
 */
#include "game/battle/hud/units/StagedEntrance.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/animation/movies.h"
#include "game/ui/shaders/Shaders.h"
#include "game/ui/units/circles.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

// From back to front. The backdrop at 101 covers a shade on the same layer, and the picture at 105
// stands in front of the introduction at 102.
enum Z { SHADE_Z = 100, BACKDROP_Z, INTRO_Z, CIRCLE_Z = 104, PICTURE_Z, FLASH_Z, RISE_Z };

constexpr float ROAD_SECONDS = 0.83f;
constexpr float SHADE_SECONDS = 0.2f;
constexpr int SHADE_OPACITY = 128;
constexpr float BACKDROP_SECONDS = 0.3f;
constexpr Color BACKDROP_COLOR{ 228, 228, 228 };
constexpr float FLASH_SECONDS = 1;
constexpr float INTRO_GLIDE_SECONDS = 1;
constexpr float INTRO_MARGIN = 280; // from the edge to the middle of the picture

// Clear at first. It reaches beyond the top and the bottom, as the road that may carry it moves with the camera.
Ref<Node> addCover(Node& carrier, Color color, int z)
{
    // On a screen 640 high the cover reaches from -640 to 1280 in the carrier's space. The x
    // undoes the carrier's own shift, so that the left edge meets that of the screen.
    const Size screen = visibleSize();
    const auto cover = ColorLayer::create(withAlpha(color, 0), { screen.width, screen.height * 3 });
    cover->setPosition({ carrier.convertToNodeSpace({}).x, -screen.height });
    return carrier.add(cover, z);
}

Point getTopLeft()
{
    return { 0, getDesignArea().height };
}

void removeAll(std::initializer_list<Node*> nodes)
{
    for (Node* node : nodes) {
        if (node)
            node->removeFromParent();
    }
}

}

void StagedEntrance::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::QAV::UnitFirstTime2, Resources::Sound::Tamashiinew);
}

StagedEntrance::StagedEntrance(Node& layer, AssetToken token, Script entrance)
    : layer(layer)
    , token(std::move(token))
    , script(std::move(entrance))
{
    // With a wait of 0.5 s the screen darkens at 0.5 s and the unit rises at 1.33 s.
    actions.registerAction(
        &layer, sequence({ after(script.wait, [this] { darken(); }), after(ROAD_SECONDS, [this] { rise(); }) }));
}

StagedEntrance::~StagedEntrance()
{
    // The entrance may end at any stage: nodes not made yet are null and are passed over. After
    // finish() `picture` is null too, so the one handed on stays on the layer.
    animations.clear();
    removeAll({ circle, picture, flash, shade, backdrop });
}

void StagedEntrance::step(float seconds)
{
    actions.update(seconds);
    animations.step(seconds);
    // This is tested after both updates, as an event may just have ended the following.
    if (followed) {
        followCircle(seconds);
        followUnit();
    }
}

void StagedEntrance::darken()
{
    shade = addCover(script.isEnemySide ? *script.road : layer, Color::BLACK, SHADE_Z);
    actions.registerAction(shade, fadeTo(SHADE_SECONDS, SHADE_OPACITY));
    // It takes as long as the pause before rise(), so the road is gone when the unit comes.
    script.road->frameOutActionPatrs(ROAD_SECONDS);
    callIfSet(script.onDarken);
}

void StagedEntrance::rise()
{
    // There may be no circle, which is why followCircle() tests for it. It stays hidden until the
    // effect has a "magicCircle" to follow.
    if ((circle = createCircleNode(token, script.unit->getElement(), script.unit->getRarity()))) {
        circle->setVisible(false);
        layer.addChild(circle, CIRCLE_Z);
    }
    picture = AssetFileUtils::getSprite(token, script.unit->getImagePath());
    picture->setPosition(getDesignArea().center());
    // The flash is the picture's own frame in a flat colour, so it has exactly the outline of the
    // unit. Neither is on the layer before showUnit(); until then the references keep them alive.
    flash = Sprite::createWithFrame(picture->getFrame());
    flash->setProgram(getShader(Shader::KRVTextureFlatColorShader));

    // Just one way leads to finish(). With an introduction the end of the rise is ignored, and the
    // end of the introduction counts instead.
    const auto onEvent = [this](const std::string& event) {
        if (event == "showUnit")
            showUnit();
        else if (event == "showIntroScene" && script.showsIntro)
            introduce();
        else if (event == "end" && !script.showsIntro)
            finish();
    };
    followed = animations.play(layer, createEffect(token, Resources::QAV::UnitFirstTime2), getTopLeft(), RISE_Z,
        { "showUnit", "showIntroScene", "end" }, onEvent);
}

void StagedEntrance::showUnit()
{
    layer.addChild(picture, PICTURE_Z);
    layer.addChild(flash, FLASH_Z);
    actions.registerAction(flash, fadeOut(FLASH_SECONDS));
}

void StagedEntrance::introduce()
{
    // Otherwise followUnit() would put the picture back in every step, against the glide below.
    followed = nullptr;
    removeAll({ circle, flash });
    const Size area = getDesignArea();
    // In an area 1136 wide an enemy glides to x = 280 and the player's unit to x = 856.
    const Point aside{ script.isEnemySide ? INTRO_MARGIN : area.width - INTRO_MARGIN, area.height / 2 };
    actions.registerAction(picture, easeExponentialOut(moveTo(INTRO_GLIDE_SECONDS, aside)));

    if (script.isEnemySide) // its shade lies on the road, in front of the introduction
        actions.registerAction(shade, fadeOut(BACKDROP_SECONDS));
    backdrop = addCover(layer, BACKDROP_COLOR, BACKDROP_Z);
    actions.registerAction(backdrop, fadeIn(BACKDROP_SECONDS));
    // Taps count only from "inEnd" on, when the introduction has come in.
    intro = animations.play(layer, createEffect(token, Resources::QAV::Unit), getTopLeft(), INTRO_Z, { "inEnd", "end" },
        [this](const std::string& event) {
            if (event == "end")
                finish();
            else
                waitForTap();
        });
}

void StagedEntrance::waitForTap()
{
    // The tap starts the way out, whose "end" then calls finish(). The listener goes at once, so
    // that a second tap can't start it again.
    backdrop->addListener({ .onBegan = [this](const Touch&) {
        playLabel(intro, "scene", "out");
        actions.registerAction(backdrop, fadeOut(BACKDROP_SECONDS));
        backdrop->removeAllListeners();
        return false;
    } });
}

void StagedEntrance::finish()
{
    followed = nullptr;
    removeAll({ circle, flash, backdrop });
    // The shade outlasts the entrance by its fade and then removes itself. If this object goes
    // earlier, the destructor takes it away.
    actions.registerAction(shade, sequence({ fadeOut(SHADE_SECONDS), removeSelf() }));
    script.road->frameInActionParts(ROAD_SECONDS);

    // The glide may still be running, and the effect may have left the picture hidden or faded.
    // The receiver gets it at rest and fully visible.
    actions.clearActions(picture);
    picture->setVisible(true);
    picture->setOpacity(255);
    // The member is emptied by the handover, so that the destructor doesn't remove a picture that
    // now belongs to someone else.
    script.onFinish(std::exchange(picture, nullptr));
}

void StagedEntrance::followCircle(float seconds)
{
    if (!circle)
        return;

    const QAV::Movie* movie = followed->findMovie("magicCircle");
    // The sound belongs to the moment of appearing: the movie is there but the node is still
    // hidden. The test has to come before the node's visibility is changed below.
    if (movie && !circle->isVisible())
        playEffect(token, Resources::Sound::Tamashiinew);
    syncSpriteWithQAVMovie(circle, movie, getTopLeft());
    circle->setVisible(movie);
    circle->update(seconds);
}

void StagedEntrance::followUnit()
{
    syncSpriteWithQAVMovie(picture, followed->findMovie("unit"), getTopLeft(), { .isMirrored = script.isEnemySide });
    // The flash is a sibling of the picture, not its child, so it has to be given the same place
    // and size in each step.
    flash->setVisible(picture->isVisible());
    flash->setPosition(picture->getPosition());
    flash->setScale(picture->getScaleX(), picture->getScaleY());
}

}
