/*
 * Shows one buff as an icon with an element badge, an arrow, a period and a ratio. show() compares
 * the new look with the stored one and exchanges just the images that differ, while
 * updateBuffNode() dims the content as a timed buff nears its end. The look and the buff are
 * emptied together, so a buff that is set implies a look that setBrightness() can read. The puff
 * of vanish() plays on the node itself and so outlives the hidden content.
 */
#include "game/battle/hud/buffs/BikeBuffNode.h"

#include "game/base/saturatingInt.h"
#include "game/battle/hud/effects/showImage.h"
#include "game/battle/hud/effects/vanish.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/showText.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

using Picture = Resources::Image;

enum Tag { ARROW = 1, ELEMENT = 2, ICON = 3, PERIOD = 4, RATIO = 6 };
constexpr float SHADOW_OPACITY = 127;

// By element; the last is for all others.
constexpr Picture ELEMENT_BADGES[] = { Picture::EnhanceElementRed, Picture::EnhanceElementBlue,
    Picture::EnhanceElementGreen, Picture::EnhanceElementYellow, Picture::EnhanceElementPurple,
    Picture::EnhanceElementRainbow };
// setParts() indexes this with the arrow type, so the order must match that enum. NONE has no
// entry here and is ruled out beforehand.
constexpr Picture ARROWS[] = { Picture::EnhanceArrowUp, Picture::EnhanceArrowDown, Picture::EnhanceArrowPlus };

Picture getBadge(Element element)
{
    // An element past the table gets the last badge: 7 becomes min(7, 5) = 5, the rainbow.
    return ELEMENT_BADGES[std::min(static_cast<size_t>(element), std::size(ELEMENT_BADGES) - 1)];
}

}

void BikeBuffNode::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Layout::QuestBattleEnhance, Resources::QAV::Vanish);
    // The vector needs a name of its own, because the span in the list below merely points into
    // it.
    const std::vector<Picture> icons = BuffLook::getAllIcons();
    for (auto pictures : std::initializer_list<std::span<const Picture>>{ icons, ELEMENT_BADGES, ARROWS }) {
        for (Picture picture : pictures)
            addAssets(names, picture);
    }
}

bool BikeBuffNode::init(const AssetToken& assetToken)
{
    token = assetToken;
    content = addLayout(*this, token, Resources::Layout::QuestBattleEnhance);
    icon = content->child<Sprite>(ICON);
    elementBadge = content->child<Sprite>(ELEMENT);
    arrow = content->child<Sprite>(ARROW);
    periodLabel = content->child<Label>(PERIOD);
    ratioLabel = content->child<Label>(RATIO);
    content->setVisible(false);
    setCascadeOpacityEnabled(true);
    return true;
}

void BikeBuffNode::show(const BuffLook& look, const std::shared_ptr<BikeBuff>& buff)
{
    // With nothing new the blinking goes on undisturbed, so this may be called every frame.
    if (currentBuff == buff && shown == look)
        return;

    // Another buff starts its blinking anew, but a mere change of look, such as a lower period,
    // keeps the rhythm.
    if (std::exchange(currentBuff, buff) != buff)
        blink.reset();
    // The order matters: setParts() compares with the old look, and setBrightness() reads the new
    // one.
    setParts(look);
    shown = look;
    setBrightness(1);
    content->setVisible(true);
}

void BikeBuffNode::setParts(const BuffLook& look)
{
    // After reset() there is no stored look, so every image that is needed is loaded again.
    if (!shown || shown->icon != look.icon)
        showImage(*icon, token, look.icon);

    elementBadge->setVisible(look.element.has_value());
    if (look.element && (!shown || shown->element != look.element))
        showImage(*elementBadge, token, getBadge(*look.element));

    arrow->setVisible(look.arrow != BuffLook::ArrowType::NONE);
    if (arrow->isVisible() && (!shown || shown->arrow != look.arrow))
        showImage(*arrow, token, ARROWS[static_cast<int>(look.arrow)]);

    showTextUnlessEmpty(periodLabel, look.periodCount > 0 ? std::to_string(look.periodCount) : "");
    showTextUnlessEmpty(ratioLabel, look.getRatioText());
}

void BikeBuffNode::reset()
{
    shown.reset();
    currentBuff = nullptr;
    content->setVisible(false);
}

void BikeBuffNode::vanish()
{
    if (shown && !UserSettings::isBattleLightweightMode())
        playVanish(vanishEffect, token, *this, getContentSize().center());
    reset();
}

void BikeBuffNode::updateBuffNode(float seconds)
{
    // Comes before the test for a buff, since vanish() has dropped the buff while its puff still
    // has to play.
    vanishEffect.step(seconds);
    const bool isTimed = currentBuff && currentBuff->getExpireType() == SkillPeriodType::SECOND;
    if (isTimed && !BikeState::getInstance()->getPause())
        setBrightness(blink.step(currentBuff->getExpiration(), seconds));
}

void BikeBuffNode::setBrightness(float share)
{
    // A share of 1 gives 255, or 127 for a shadowed look; a share of 0.4 gives 102 unshadowed.
    content->setOpacity(saturatingInt(share * (shown->isShadowed ? SHADOW_OPACITY : 255)));
}

}
