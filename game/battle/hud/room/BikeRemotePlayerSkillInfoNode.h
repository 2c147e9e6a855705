#pragma once

#include "game/assets/AssetToken.h"
#include "game/battle/room/PhotonRemotePlayer.h"
#include "game/battle/rules/BattleRecords.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class BikeFaceNode;

// The window that tells what another player can do: the faces of their units and artifacts, and their multi skill.
class BikeRemotePlayerSkillInfoNode : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& names);
    bool init(const AssetToken& token);

    // Brings it in line with the record, whose units and artifacts take the waits and uses that it lists.
    void show(const PhotonRemotePlayer& player);

private:
    void showUnit(const PhotonRemotePlayer& player, size_t index);
    void showAf(const PhotonRemotePlayer& player, size_t index);
    void showMultiSkill(std::shared_ptr<SkillMaster> skill);

    AssetToken token;
    LayoutLoaderNode* root = nullptr;
    std::array<BikeFaceNode*, PhotonRemotePlayer::UNIT_SLOTS> unitFaces{}; // by deck position
    std::array<BikeFaceNode*, PhotonRemotePlayer::AF_SLOTS> afFaces{};
    std::optional<std::shared_ptr<SkillMaster>> shownSkill;
};

}
