#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/QuestChoice.h"
#include "game/screens/decks/CyclicDeckNode.h"

namespace korvan {

class BikeUnit;
class LeaderSkillMaster;

// One deck as it would ride the quest: with the supporter as the sixth, both leader skills and whether they work there,
// and the totals that come of it. A quest that has a party of its own shows that instead.
class QuestConfirmNode : public CyclicDeckNode {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Deck& deck, const QuestChoice& choice);
    static engine::Ref<QuestConfirmNode> create() { return engine::make<QuestConfirmNode>(); }

    // The first deck also builds the page, which is empty before.
    void setDeckInfo(const AssetToken& granted, const Deck& chosen, const QuestChoice& choice);
    bool isBuilt() const { return rootNode; }

private:
    using Skill = std::shared_ptr<LeaderSkillMaster>;

    void buildPage(const AssetToken& granted);
    void showUnit(int slot, const std::shared_ptr<Unit2>& unit);
    void showLeaderSkill(const Skill& skill, const QuestChoice& choice);
    void showSupporter(const std::shared_ptr<BikeUnit>& supporterUnit, const QuestChoice& choice);
    void showSkill(int title, int body, const Skill& skill, const char* obstacle);
    void showTotals(const BikeUnits& party, const QuestChoice& choice);
    void showBike(const QuestMaster& quest);
    void setUiFixedParty();
};

}
