/*
 * Shows one line of news at a time: it slides down into place, stays for three seconds and goes.
 * Two callbacks of PhotonManager feed it. Room events come as a type and a player number and get
 * their words from NOTICES; raid events bring their text with them. Both end in show(), where a
 * new notice takes the place of the one on display.
 */
#include "game/battle/hud/room/RoomNotices.h"

#include "engine/actions/Actions.h"
#include "game/base/translated.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/PhotonRemotePlayer.h"
#include "game/battle/rules/BikeState.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/widgets/showText.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { NOTICE = 210, BACKGROUND = 211, RAID_NOTICE = 246 };
constexpr Point RAISED{ 0, 30 };
constexpr float SLIDE_SECONDS = 0.2f;
constexpr float SHOWN_SECONDS = 3;
constexpr int LOCAL_PLAYER = -1;

// With `followsName` the text is put behind the player's name, so such a notice needs a player
// record.
struct Notice {
    TopInfoType type;
    bool followsName;
    const char* text;
};
constexpr Notice NOTICES[] = {
    { TopInfoType::LOSE, true, "的HP变为0" },
    { TopInfoType::CONTINUE, true, "进行了续关" },
    { TopInfoType::LEAVE_ROOM, true, "已退出房间" },
    { TopInfoType::CONNECTION_ERROR, false, "当前连接已断开" },
    { TopInfoType::TOO_OFTEN_IN_BACKGROUND, false, "多次重新连接失败 返回单人模式" },
};

}

RoomNotices::RoomNotices(const AssetToken& token, LayoutLoaderNode& root, Node& owner)
    : token(token)
    , line(LayoutLoaderNode::create())
{
    // The line takes over the background's depth under the root. The three parts then hang under
    // the line, so that one action moves them together.
    root.addChild(line, root.child(BACKGROUND)->getLocalZOrder());
    for (int tag : { BACKGROUND, NOTICE, RAID_NOTICE })
        line->addChild(root.child(tag));

    PhotonManagerCallbacks& callbacks = PhotonManager::getInstance()->callbacks;
    if (BikeState::getInstance()->isMultiplayQuest())
        callbacks.onTopInfo =
            whileAlive(&owner, [this](int playerNr, TopInfoType type) { showRoomNotice(playerNr, type); });
    if (!BikeState::getInstance()->isRaidQuest())
        return;
    callbacks.onRaidTopInfo = whileAlive(&owner, [this](const std::string& text, TopInfoTypeRaid type) {
        show(type == TopInfoTypeRaid::DEBUFF ? RAID_NOTICE : NOTICE, text, true);
        if (type == TopInfoTypeRaid::ACTIVITY)
            playEffect(this->token, Resources::Sound::RaidBattleJoin);
    });
}

void RoomNotices::showRoomNotice(int playerNr, TopInfoType type)
{
    const auto player = PhotonManager::getInstance()->getRemotePlayer(playerNr);
    const Notice* notice = std::ranges::find(NOTICES, type, &Notice::type);
    // This condition also guards `player->name` below: with `followsName` set, it holds only if
    // there is a record. Without a record, CONNECTION_ERROR from player -1 is shown, but LOSE from
    // player -1 is not. A type that isn't in the table shows nothing.
    if (notice != std::end(NOTICES) && (player || (playerNr == LOCAL_PLAYER && !notice->followsName)))
        show(NOTICE, (notice->followsName ? player->name : "") + translated(notice->text), false);
}

void RoomNotices::show(int labelTag, const std::string& text, bool slidesOut)
{
    using namespace actions;
    line->hideChildren({ NOTICE, RAID_NOTICE });
    line->child(BACKGROUND)->setVisible(true);
    showText(line->child<Label>(labelTag), text);

    // Without this the hide() of the previous notice would cut the new one short: a notice that
    // comes 2 s after a room notice would vanish after 1.2 s.
    line->stopAllActions();
    line->setVisible(true);
    line->setPosition(RAISED);
    line->runAction(sequence({ moveTo(SLIDE_SECONDS, {}), delay(SHOWN_SECONDS),
        slidesOut ? moveTo(SLIDE_SECONDS, RAISED) : delay(0), hide() }));
}

}
