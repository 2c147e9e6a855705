/*
 * Chooses the picture, music and moving decoration that belong to a title, and builds them on
 * request. The function `of` only fills in a description, so the same choice can serve to list the
 * files beforehand and to build the sprite later. createSprite centres the picture on the screen
 * and passes it to `decorate`, whose helpers place everything in the picture's own coordinates and
 * make it a child of the picture.
 */
#include "game/title/look/TitleBackground.h"

#include "engine/actions/Actions.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/View.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/ui/ScreenResolution.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using Background = Resources::Background;
using Music = Resources::Music;

namespace {

constexpr int ZERO_TITLE_LOOP_START = 137764;
constexpr int ZERO_TITLE_LOOP_END = 2675918;
constexpr float SECONDS_UNTIL_SHADOW = 24;
constexpr Point SHADOW_PLACE{ 153, 79 };
constexpr Point PIECES_BEYOND_CORNER{ 100, 100 };

enum Depth { BACK, MIDDLE, FRONT };

std::string packaged(const std::string& name)
{
    return autoasset::AutoAsset::getInstance()->getAssetPath(nullptr, name);
}

// The bottom left of the design area, on a picture that is centred on the screen.
Point designOriginOn(const Sprite& picture)
{
    // Both are centred on the same point, so half the difference in size is what the picture has
    // beyond the screen. A picture of 1200 by 800 on a screen of 960 by 640 gives (120, 80),
    // before the offset for wide screens.
    const Point offset{ ScreenResolution::getOffsetXForSuperWideScreen(), 0 };
    return picture.getContentSize().center() - visibleSize().center() + offset;
}

// The picture owns the animation, so the returned pointer is good only as long as the picture
// keeps it. It is null when the file could not be loaded, and then nothing has been added.
Node* addAnimation(Sprite& picture, Resources::QAV file, Point topLeft, Depth depth)
{
    auto animation = TitleBackground::createAnimation(Resources::getPath(file));
    if (animation) {
        animation->setPosition(topLeft);
        picture.addChild(animation, depth);
    }
    return animation;
}

void addParticles(Sprite& picture, Resources::Particle file, Point place, float scale)
{
    if (auto particles = ParticleSystem::create(packaged(Resources::getPath(file)))) {
        particles->setPosition(place);
        particles->setScale(scale);
        picture.addChild(particles, MIDDLE);
    }
}

void addWaves(Sprite& picture)
{
    // Added at the origin first, because its width is needed to work out the place. Without this
    // lowest layer the other two are left out as well.
    Node* under = addAnimation(picture, Resources::QAV::TitleWaveUnder, {}, BACK);
    if (!under)
        return;

    const Size size = picture.getContentSize();
    // Centres the waves across the picture and puts their top at the upper edge of the screen.
    // With a picture 800 high and a screen 640 high that is 720, which leaves 80 of the picture
    // above it.
    const Point topLeft{ (size.width - under->getContentSize().width) / 2, (size.height + visibleSize().height) / 2 };
    under->setPosition(topLeft);
    addAnimation(picture, Resources::QAV::TitleWaveMid, topLeft, MIDDLE);
    addAnimation(picture, Resources::QAV::TitleWaveOver, topLeft, FRONT);
}

void changeSecondTitleBackground(Sprite& picture)
{
    auto shadow = AssetFileUtils::getSprite(nullptr, Resources::getPath(Resources::Image::WithSecondShadow));
    shadow->setAnchorPoint({});
    shadow->setPosition(designOriginOn(picture) + SHADOW_PLACE);
    shadow->setOpacity(0);
    shadow->runAction(actions::fadeIn(2));
    picture.addChild(shadow, BACK);
}

void addSecondTitleEffects(Sprite& picture)
{
    const Size screen = visibleSize();
    const Point topLeft = designOriginOn(picture) + Point{ 0, screen.height };
    addAnimation(picture, Resources::QAV::TitleScreenBack, topLeft, BACK);
    addAnimation(picture, Resources::QAV::TitleScreenFront, topLeft, FRONT);

    const Point corner = Point{ screen.width, screen.height } + PIECES_BEYOND_CORNER;
    addParticles(picture, Resources::Particle::Glitter, screen.center(), 1);
    // A scale of -1 turns the effect by half a circle about its place beyond the upper right
    // corner.
    addParticles(picture, Resources::Particle::Piece1, corner, -1);
    addParticles(picture, Resources::Particle::Piece2, corner, -1);
    // The timer runs on the same picture that the callback refers to, so it must not be moved to a
    // node that outlives the picture.
    picture.scheduleOnce("shadow", SECONDS_UNTIL_SHADOW, [&picture] { changeSecondTitleBackground(picture); });
}

}

// The order of the tests matters. The first two titles look the same whether or not the player
// returns from the opening, while for the others the return comes first and replaces even the
// second title's effects. An id that matches nothing gets the last entry, whose picture depends on
// whether the loss has been seen.
TitleBackground TitleBackground::of(const std::string& titleId, bool isReturnFromOpening)
{
    using enum Resources::QAV;
    if (titleId == ScenarioMaster::ZAVAVEVIRODO_RAROR)
        return { Background::Bg0260, Music::WorldMemory };
    if (titleId == ScenarioMaster::RUZOR_UZ_EDOZO)
        return { Background::TitleIdea0, Music::ZeroTitle, addWaves, { TitleWaveUnder, TitleWaveMid, TitleWaveOver } };
    if (isReturnFromOpening)
        return { Background::Bg0260, Music::WithFirstTitle };
    if (titleId == ScenarioMaster::VELMORIA_PLEX_2)
        return { Background::WithSecond, Music::WithSecondTitle, addSecondTitleEffects,
            { TitleScreenBack, TitleScreenFront } };
    return { UserSettings::sawLost() ? Background::Bg0020 : Background::Bg0015, Music::Loss };
}

Ref<Sprite> TitleBackground::createSprite() const
{
    auto sprite = createPlain(picture);
    if (decorate)
        decorate(*sprite);
    return sprite;
}

void TitleBackground::playMusic() const
{
    const std::string path = packaged(Resources::getPath(music));
    auto* player = BgmEngine::getInstance();
    // Only this piece is given loop points of its own; the others play with the player's defaults.
    if (music == Music::ZeroTitle)
        player->play(path, true, 0, ZERO_TITLE_LOOP_START, ZERO_TITLE_LOOP_END, 1, BgmEngine::USUAL_FADE_OUT);
    else
        player->play(path);
}

void TitleBackground::getRequiredAssets(AssetNames& files) const
{
    // Lists the picture and the animations named in `of`, so an animation newly added by a
    // `decorate` function must be entered there too.
    files.insert(Resources::getPath(picture));
    for (Resources::QAV animation : animations)
        files.insert(Resources::getPath(animation));
}

Ref<Sprite> TitleBackground::createPlain(Background picture)
{
    auto sprite = AssetFileUtils::getBackgroundSprite(nullptr, Resources::getPath(picture));
    sprite->setPosition(visibleSize().center());
    return sprite;
}

Ref<QAVNode> TitleBackground::createAnimation(const std::string& name)
{
    return QAVNode::create(packaged(name));
}

}
