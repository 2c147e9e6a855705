#pragma once

#include "game/screens/raid/boss/RaidEventDialog.h"
#include "game/userdata/raids/RaidDataObject.h"

namespace korvan {

// The details of a battle that runs already: its boss, as at the spot, and how the battle stands.
class RaidBattleListDialog : public RaidEventDialog {
public:
    // Null when the tables lack its spot.
    static engine::Ref<RaidBattleListDialog> create(
        const AssetToken& token, const std::shared_ptr<RaidDataObject>& battle)
    {
        return engine::create<RaidBattleListDialog>(token, battle);
    }
    bool init(const AssetToken& token, const std::shared_ptr<RaidDataObject>& battle);

private:
    void fillMenu() override;
    void onSupporterClicked() override;
    bool checkIsDefeated() const override;
    int getShownPrice() const override;
    void updateTickTack();

    std::shared_ptr<RaidDataObject> battle;
};

}
