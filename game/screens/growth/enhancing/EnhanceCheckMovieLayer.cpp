/*
 * Plays the enhancement as one main movie whose named events drive the rest: onEnter binds them,
 * and the movie then calls back to put in the unit, the materials, the flashes and the word for
 * the success. Every bound materialFinish event adds to a count, and the one that reaches the
 * number of materials sends the movies on to their finish. Which unit and materials take part is
 * settled at construction, while the success type is read from the selection only when the word is
 * shown. The end event, or a main movie that could not be made, leads on to the result.
 */
#include "game/screens/growth/enhancing/EnhanceCheckMovieLayer.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/assetPath.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/growth/enhancing/EnhanceResultScene.h"
#include "game/screens/growth/enhancing/EnhanceUnitSelection.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/animation/QAVBindSprite.h"
#include "game/ui/animation/movies.h"
#include "game/ui/shaders/Shaders.h"
#include "game/ui/swallowTouches.h"
#include "game/ui/units/circles.h"

#include <algorithm>

namespace korvan {

using namespace engine;
using enum Resources::QAV;
using Sound = Resources::Sound;

namespace {

// The z values of the layer's children, lowest first. The magic circle takes two of them, its back
// at CIRCLE_Z under the background and its front at MOVIE_Z.
enum Level { SHADE_Z, CIRCLE_Z, BACKGROUND_Z, FLASH_Z, UNIT_Z, MOVIE_Z, MATERIAL_Z, RESULT_Z };

constexpr size_t MOST_MATERIALS = 10;
constexpr int DIMMED = 178;
constexpr float DIMMING_SECONDS = 1;
constexpr float FLASH_SECONDS = 0.16f;
constexpr float FLASH_SCALE = 1.2f;
constexpr float CIRCLE_FADE_SECONDS = 0.2f;

struct Grade {
    std::string_view successType;
    const char* label;
    Sound sound;
};
constexpr Grade GRADES[] = {
    { "normal", "success1", Sound::Success01 },
    { "great", "success2", Sound::Success02 },
    { "greater", "success3", Sound::Success03 },
};

// A word that nobody knows is a usual success.
const Grade& getGrade(const std::string& successType)
{
    // Whole words are compared, so "greater" does not stop at the row of "great" but finds the
    // third one, with success3.
    const auto* grade = std::ranges::find(GRADES, successType, &Grade::successType);
    return grade == std::end(GRADES) ? GRADES[0] : *grade;
}

}

void EnhanceCheckMovieLayer::getRequiredAssets(AssetNames& files)
{
    // The result scene follows straight after the show, so its files are asked for together with
    // these.
    EnhanceResultScene::getRequiredAssets(files);
    addAssets(files, Enhance, EnhanceBack, EnhanceResult);
    addAssets(files, Sound::Success01, Sound::Success02, Sound::Success03, Sound::PowerStart);
    getCircleAssets(files);
}

// Keeps its own list of shared pointers. If the selection is read again during the show, the
// number of materials that onMaterialFinished waits for stays the same.
EnhanceCheckMovieLayer::EnhanceCheckMovieLayer(AssetToken token)
    : token(std::move(token))
    , unit(EnhanceUnitSelection::getInstance()->getBaseUnit())
    , materials(EnhanceUnitSelection::getInstance()->getMaterialUnits())
{
    swallowTouches(this);
}

void EnhanceCheckMovieLayer::onEnter()
{
    Layer::onEnter();
    BgmEngine::getInstance()->stop(BgmEngine::USUAL_FADE_OUT);
    const auto shade = ColorLayer::create();
    shade->runAction(actions::fadeTo(DIMMING_SECONDS, DIMMED));
    addChild(shade, SHADE_Z);
    playMagicCircle();
    playBackground();

    enhanceMovie = play(Enhance, MOVIE_Z);
    // Without the main movie none of the events below would ever come, so the show is skipped and
    // the result comes at once.
    if (!enhanceMovie)
        return end();
    auto& animation = enhanceMovie->getAnimation();
    animation.AddEventHandler("showUnit", [this] { showUnit(); });
    animation.AddEventHandler("showMaterial", [this] { showMaterials(); });
    // The events are numbered from 1: three materials bind materialFinish1 to materialFinish3.
    for (size_t number = 1; number <= materials.size(); ++number)
        animation.AddEventHandler("materialFinish" + std::to_string(number), [this] { onMaterialFinished(); });
    animation.AddEventHandler("showResult", [this] { showResult(); });
    animation.AddEventHandler("end", [this] {
        enhanceMovie->removeFromParent();
        end();
    });
    // Started last, so that all handlers are in place before the first event can fire.
    playLabel(enhanceMovie, "scene", "start");
}

// Gives null, and adds nothing to the layer, when the movie can't be made.
Ref<QAVNode> EnhanceCheckMovieLayer::play(Resources::QAV file, int z)
{
    auto animation = QAVNode::create(assetPath(token, file));
    if (animation) {
        animation->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
        addChild(animation, z);
    }
    return animation;
}

void EnhanceCheckMovieLayer::playBackground()
{
    enhanceBackMovie = play(EnhanceBack, BACKGROUND_Z);
    if (!enhanceBackMovie)
        return;
    // The background's timeline decides when the circles go. The list is read when the event
    // fires, and an empty one fades nothing.
    enhanceBackMovie->getAnimation().AddEventHandler("fadeOutBlack", [this] {
        for (const auto& circle : circles)
            circle->runAction(actions::fadeOut(CIRCLE_FADE_SECONDS));
    });
    enhanceBackMovie->getAnimation().AddEventHandler("end", [this] { enhanceBackMovie->removeFromParent(); });
    playLabel(enhanceBackMovie, "scene", "start");
}

void EnhanceCheckMovieLayer::playMagicCircle()
{
    circles = addCircles(*this, visibleSize().center(), token, *unit->getUnitMaster(), unit->getLimitBreakRank(),
        { .back = CIRCLE_Z, .front = MOVIE_Z });
    if (circles.empty())
        return;
    // Only the first node gets the label and the element; the others are just kept for the fade in
    // playBackground.
    playLabel(circles.front(), "magicCircle", "enhance");
    setCircleElement(circles.front(), unit->getUnitMaster()->getElement());
}

void EnhanceCheckMovieLayer::showUnit()
{
    const auto picture = QAVBindSprite::create(assetPath(token, unit->getUnitMaster()->getImagePath()));
    if (!picture)
        return;
    picture->setOpacity(0);
    picture->bind(enhanceMovie, "baseUnit");
    // Kept for flash(), which takes its texture, position and scale from it. While it is null, no
    // flash is drawn.
    baseUnitSprite = add(picture, UNIT_Z);
}

// The movie has room for ten, and hides what nobody fills.
void EnhanceCheckMovieLayer::showMaterials()
{
    // With three materials, materials[0] is bound to "material1" and so on, and materialEffect4 to
    // materialEffect10 are hidden.
    for (size_t number = 1; number <= MOST_MATERIALS; ++number) {
        if (number > materials.size()) {
            if (QAV::Movie* unused = enhanceMovie->findMovie("materialEffect" + std::to_string(number)))
                unused->SetVisible(false);
            continue;
        }
        const auto picture =
            QAVBindSprite::create(assetPath(token, materials[number - 1]->getUnitMaster()->getFrameImagePath()));
        // A material without a picture still counts: onMaterialFinished compares with the
        // materials and not with the pictures.
        if (!picture)
            continue;
        picture->setOpacity(0);
        picture->bind(enhanceMovie, "material" + std::to_string(number));
        addChild(picture, MATERIAL_Z);
        materialSprites.push_back(picture);
    }
}

void EnhanceCheckMovieLayer::onMaterialFinished()
{
    flash();
    // Goes by the count and not by the number in the event, so the order of the events doesn't
    // matter. With three materials the first two calls flash and return, and the third goes on to
    // the finish.
    if (++finishedMaterialCount != materials.size())
        return;
    playLabel(enhanceMovie, "scene", "finish");
    playLabel(enhanceBackMovie, "scene", "finish");
    for (const auto& picture : materialSprites)
        picture->removeFromParent();
    playEffect(token, Sound::PowerStart);
}

void EnhanceCheckMovieLayer::flash()
{
    using namespace engine::actions;
    if (!baseUnitSprite)
        return;
    // A sprite of its own, so that the bound picture keeps its scale and opacity. It lies under
    // the unit and grows past its edges: a unit at scale 0.5 gets a glow that ends at 0.6.
    const auto glow = Sprite::create();
    glow->showWholeTexture(baseUnitSprite->getTexture());
    glow->setPosition(baseUnitSprite->getPosition());
    glow->setScale(baseUnitSprite->getScale());
    glow->setProgram(getShader(Shader::KRVTextureFlatColorShader));
    // Growing and fading run together, and the glow then takes itself off, or every material would
    // leave a sprite behind.
    glow->runAction(sequence(
        { parallel({ scaleTo(FLASH_SECONDS, FLASH_SCALE * baseUnitSprite->getScale()), fadeOut(FLASH_SECONDS) }),
            removeSelf() }));
    addChild(glow, FLASH_Z);
}

void EnhanceCheckMovieLayer::showResult()
{
    const Grade& grade = getGrade(EnhanceUnitSelection::getInstance()->getSuccessType());
    const auto word = play(EnhanceResult, RESULT_Z);
    stopAtLabel(word, "result", grade.label);
    playEffect(token, grade.sound);
}

void EnhanceCheckMovieLayer::end()
{
    EnhanceManager::getInstance()->showEnhanceResultScene();
}

}
