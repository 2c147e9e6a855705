#pragma once

#include "game/assets/AssetToken.h"
#include "game/battle/rules/BattleRecords.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class BikeFaceNode;

// The page of the pause menu that shows one unit or artifact: its picture in its circles, and its skills.
class UnitStatusView {
public:
    static void getRequiredAssets(AssetNames& names);

    UnitStatusView(const AssetToken& token, LayoutLoaderNode& top)
        : token(token)
        , top(top)
    {
    }

    void show(const BikeFaceNode& face);
    void hide();

private:
    void showUnit(const BikeUnit& unit);
    void showAf(const BikeAf& af);
    void showSkill(bool withLeaderSkill, const char* titleKey, const SkillMaster* skill, const std::string& wait);
    engine::Ref<engine::Node> showPicture(const std::string& name);
    void addToPicture(engine::Ref<engine::Node> node, int z);

    AssetToken token;
    LayoutLoaderNode& top;
};

}
