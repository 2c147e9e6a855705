/*
 * Shows one heal at a time: play drops what is still on show, builds a new group of nodes in the
 * layer and starts the number's bounce. That bounce is also the clock for the whole group, since
 * update removes everything once it ends. The giver's name and face are added step by step, so a
 * missing player or unit leaves out only what depends on it.
 */
#include "game/battle/hud/labels/HealLabel.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/effects/playByItself.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/PhotonRemotePlayer.h"
#include "game/ui/removeAndForget.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr Point BOUNCE{ 0, 10 };
constexpr Point NAME_OFFSET{ 0, 40 };
constexpr Point FACE_OFFSET{ -120, 0 };
constexpr float NAME_SCALE = 10.f / 19;
constexpr float FACE_SCALE = 0.6f;

Label* addLabel(Node& parent, const std::string& fontPath, const std::string& text)
{
    const auto label = Label::create();
    label->setBitmapFont(fontPath);
    label->setString(text);
    return parent.add(label);
}

}

void HealLabel::play(Point position, int amount, const std::string& userName, int playerNr, int unitIndex)
{
    using namespace actions;
    // Has to come before the group is replaced, or the old nodes would stay in the layer with
    // nothing left to remove them.
    clear();
    group = Node::create();
    group->setPosition(position);
    layer.addChild(group);
    // Moves out for 0.2 seconds, back for 0.2 and rests for 0.6, so the group lasts one second.
    bounce.start(addLabel(*group, assetPath(token, Resources::Font::NumRecovery02), std::to_string(amount)),
        sequence({ easeOut(moveBy(0.2f, BOUNCE), 3), easeIn(moveBy(0.2f, -BOUNCE), 3), delay(0.6f) }));
    if (!userName.empty())
        addGiver(userName, playerNr, unitIndex);
}

void HealLabel::addGiver(const std::string& userName, int playerNr, int unitIndex)
{
    const auto player = PhotonManager::getInstance()->getRemotePlayer(playerNr);
    if (!player)
        return;
    Label* name = addLabel(*group, assetPath(token, Resources::Font::UIStroke), userName);
    name->setPosition(NAME_OFFSET);
    name->setScale(NAME_SCALE);

    const auto unit = player->getBikeUnit(unitIndex);
    // The name is already in place by now and stays without a face.
    if (!unit)
        return;
    const auto face = BikeFaceNode::createWithUnit(token, unit, true);
    face->setAnchorPoint(ANCHOR_CENTER);
    face->setPosition(FACE_OFFSET);
    face->setScale(FACE_SCALE);
    group->addChild(face);
    if (!UserSettings::isBattleLightweightMode())
        playByItself(*group, token, Resources::getPath(Resources::QAV::MultiSkillDamageLabelEffect), FACE_OFFSET, -1);
}

void HealLabel::update(float seconds)
{
    if (bounce.step(seconds))
        clear();
}

void HealLabel::clear()
{
    bounce.clear();
    removeAndForget(group);
}

}
