/*
 * Shows one sphere group's element and gauge at the right edge of the screen. Pictures are loaded
 * once and handed to each sign, announce ties a sign to a group, and refresh then keeps it up to
 * date frame by frame. refresh reads the group without a check, so announce must come first.
 */
#include "game/battle/stages/field/BikeWarningSign.h"

#include "game/battle/rules/BikeState.h"
#include "game/master/stages/scenery/SphereSetMaster.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/animation/loadTexture.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;

namespace {

// These have to match the tags of the nodes in the layout file.
enum Tag { GAUGE = 1, GAUGE_FRAME, ICON };

constexpr float MARGIN = 10;

// By Element, up to heal.
using enum Resources::Image;
constexpr Resources::Image GAUGES[] = { ActionBarR, ActionBarB, ActionBarG, ActionBarY, ActionBarP, ActionBarHp };

}

BikeWarningSign::Pictures BikeWarningSign::Pictures::load(const AssetToken& token, const SphereSetMaster& sphereSet)
{
    Pictures pictures;
    // The names are written one after another into eight places, so a sphere set must not give
    // more than eight.
    std::ranges::transform(sphereSet.getWarningImages(), pictures.icons.begin(),
        [&](const std::string& name) { return name.empty() ? nullptr : loadTexture(token, name); });
    // GAUGES fills the first six places; the other two stay null.
    std::ranges::transform(GAUGES, pictures.gauges.begin(), [&](auto image) { return loadTexture(token, image); });
    return pictures;
}

void BikeWarningSign::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Layout::QuestBattleInfo);
    for (Resources::Image gauge : GAUGES)
        addAssets(names, gauge);
}

BikeWarningSign::BikeWarningSign(const AssetToken& token, const Pictures& pictures)
    : pictures(pictures)
{
    auto* layout = addLayout(*this, token, Resources::Layout::QuestBattleInfo);
    gauge = layout->child<ProgressBarNode>(GAUGE);
    gaugeFrame = layout->child(GAUGE_FRAME);
    icon = layout->child<Sprite>(ICON);

    // The anchor is the middle of the right edge, so the sign ends MARGIN points before the design
    // area's right side whatever its width.
    setAnchorPoint({ 1, 0.5 });
    setPositionX(ScreenResolution::WIDE_SCREEN_WIDTH - MARGIN);
}

void BikeWarningSign::announce(Group newGroup, float y)
{
    group = std::move(newGroup);
    originalPositionY = y;
    // This can't be left to refresh, which acts only on a change: a new sign already counts as
    // FIRE and would get no pictures for a fire group.
    setImages();
    setVisible(true);
}

void BikeWarningSign::refresh(float cameraY)
{
    if (element != group->getElement())
        setImages();
    gauge->setValue(BikeState::getInstance()->getSpherePercentageForElement(element) * 100);

    const float half = getContentSize().height / 2;
    // The screen shows heights from -cameraY upwards. With the camera at -80 and a sign 40 high,
    // the lowest place is 100, so a group at 30 is announced at 100. If both limits clash, the
    // lower one wins.
    setPositionY(std::max(half - cameraY, std::min(originalPositionY, visibleSize().height - cameraY - half)));
}

void BikeWarningSign::setImages()
{
    element = group->getElement();
    const auto index = static_cast<size_t>(element);
    if (index >= pictures.icons.size())
        return;

    // Where there is no picture the last one stays.
    if (pictures.icons[index])
        icon->setTexture(pictures.icons[index]);
    if (pictures.gauges[index] && gauge->getForegroundSprite())
        gauge->getForegroundSprite()->setTexture(pictures.gauges[index]);

    // The gauge is hidden for an element that no unit has; healing spheres always show it.
    const bool feedsAGauge = element == Element::HEAL || BikeState::getInstance()->hasElementUnit(element);
    gauge->setVisible(feedsAGauge);
    gaugeFrame->setVisible(feedsAGauge);
}

}
