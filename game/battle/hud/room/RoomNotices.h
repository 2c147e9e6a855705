#pragma once

#include "game/assets/AssetToken.h"
#include "game/battle/room/TopInfoType.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// The line under the HUD's top that tells what has happened in the room or in the raid. It goes by the frames' own
// time, since a notice may come while the battle stands still.
class RoomNotices {
public:
    // It listens for as long as `owner` lives.
    RoomNotices(const AssetToken& token, LayoutLoaderNode& root, engine::Node& owner);

private:
    void showRoomNotice(int playerNr, TopInfoType type);
    void show(int labelTag, const std::string& text, bool slidesOut);

    AssetToken token;
    engine::Ref<LayoutLoaderNode> line;
};

}
