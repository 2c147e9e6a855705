#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class MissionData;
class QuestMissionMaster;

// Lists the missions of a quest, each with its reward and whether the player has achieved it.
class MissionCheckDialog : public AbsDialog {
public:
    using Missions = std::vector<std::shared_ptr<MissionData>>;

    // The marks of missions for event points.
    static constexpr char EVENT_POINT_ON[] = "common/image/common_0061_112_tassei_on.png";
    static constexpr char EVENT_POINT_OFF[] = "common/image/common_0061_112_tassei_off.png";

    static void getRequiredAssets(AssetNames& names);

    // At least one, and all of one kind. Those that the player has achieved in that quest are marked here.
    static engine::Ref<MissionCheckDialog> create(
        const AssetToken& token, Missions missions, const std::string& questId);

    static std::string getMissionRewardContent(const QuestMissionMaster& mission, bool countsTickets = true);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    engine::Ref<engine::Node> createRow(const MissionData& mission) const;

    Missions missions;
};

}
