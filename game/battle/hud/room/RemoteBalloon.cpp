/*
 * Moves the balloon's nodes under one parent, so that they can drop, fade and vanish together.
 * show sets up the parts and restarts the countdown, and update drives both the drop and the
 * countdown, so nothing moves or disappears unless it is called regularly.
 */
#include "game/battle/hud/room/RemoteBalloon.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/base/Resources.h"
#include "game/battle/hud/effects/playByItself.h"
#include "game/battle/hud/labels/BikeMultiDamageLabel.h"
#include "game/ui/framedPictures.h"
#include "game/ui/widgets/showText.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag {
    SKILL_NAME = 3,
    READY_MARK = 7,
    FACE = 8,
    READY_FRAME = 9,
    INVOKE_MARK = 28,
    SKILL_FRAME = 29,
    TRANSFORMATION_MARK = 51,
    NAME_PLATE = 52,
};
constexpr float BALOON_ANIM_TIME = 0.15f;
constexpr float BALOON_ANIM_HEIGHT = 30;
constexpr float SHOWN_SECONDS = 5;
}

RemoteBalloon::RemoteBalloon(const AssetToken& token, LayoutLoaderNode& root)
    : token(token)
    , parts(LayoutLoaderNode::create())
{
    for (int tag :
        { READY_FRAME, SKILL_FRAME, FACE, READY_MARK, TRANSFORMATION_MARK, INVOKE_MARK, NAME_PLATE, SKILL_NAME })
        parts->addChild(root.child(tag));
    // Without this, fading the parent would leave its children fully opaque.
    parts->setCascadeOpacityEnabled(true);
    parts->setVisible(false);
    root.addChild(parts);
}

void RemoteBalloon::show(Kind kind, int index, const std::string& picture, const std::string& skillName)
{
    const bool isSkill = kind == Kind::UNIT_SKILL || kind == Kind::AF_SKILL;
    parts->setChildrenVisible({ SKILL_FRAME, INVOKE_MARK }, isSkill);
    parts->child(READY_FRAME)->setVisible(!isSkill);
    parts->child(READY_MARK)->setVisible(kind == Kind::READY);
    parts->child(TRANSFORMATION_MARK)->setVisible(kind == Kind::READY_TO_TRANSFORM);
    showTextUnlessEmpty(parts->child<Label>(SKILL_NAME), skillName);
    parts->child(NAME_PLATE)->setVisible(!skillName.empty());
    parts->child(NAME_PLATE)->setScaleX(BikeMultiDamageLabel::getSkillNameBackSpriteScale(skillName));
    fitPictureIn(parts->child(FACE), token, picture);

    // Set before the early return below, which is how a repeated call prolongs the balloon without
    // dropping it in again.
    secondsLeft = SHOWN_SECONDS;
    // Compares with what was shown before while storing the new pair. After a timeout the old
    // value is empty, so the same pair drops in afresh.
    if (const std::pair wanted(kind, index); std::exchange(shown, wanted) == wanted)
        return;
    parts->setVisible(true);
    parts->setOpacity(0);
    // Starts 30 units above its resting place at the origin and arrives there in 0.15 seconds.
    parts->setPosition({ 0, BALOON_ANIM_HEIGHT });
    dropIn.start(
        parts, actions::parallel({ actions::moveTo(BALOON_ANIM_TIME, {}), actions::fadeIn(BALOON_ANIM_TIME) }));
}

void RemoteBalloon::playThumbnailEffect()
{
    if (!UserSettings::isBattleLightweightMode()) {
        // The effect hangs on the panel instead of the balloon, so it neither fades nor hides with
        // it. As the balloon rests at the origin, the frame's own position fits the panel too.
        playByItself(*parts->getParent(), token, Resources::getPath(Resources::QAV::MultiSkillThumbnailEffect),
            parts->child(READY_FRAME)->getPosition(), -1);
    }
}

void RemoteBalloon::update(float seconds)
{
    dropIn.step(seconds);
    if (shown && (secondsLeft -= seconds) < 0) {
        shown.reset();
        parts->setVisible(false);
    }
}

}
