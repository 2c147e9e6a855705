#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/master/elements/Element.h"
#include "game/screens/social/FriendBoxSortType.h"

namespace korvan {

class LayoutLoaderNode;
class QuestMaster;
class QuestSupporter;
class UnitNode;

// One line of the supporter list: who lends which unit, and what the player pays for it.
class SupporterRow : public engine::Node {
public:
    using Supporter = std::shared_ptr<QuestSupporter>;

    static void getRequiredAssets(AssetNames& files);

    // Null makes the row for riding alone.
    static engine::Ref<SupporterRow> create(
        const AssetToken& token, const Supporter& supporter, RentalUnitType slot, const QuestMaster& quest)
    {
        return engine::create<SupporterRow>(token, supporter, slot, quest);
    }
    bool init(const AssetToken& token, const Supporter& supporter, RentalUnitType slot, const QuestMaster& quest);

    const Supporter& getSupporter() const { return supporter; }

    // Has the unit's picture blink the value that the list is sorted by.
    void showSortedValue(FriendBoxSortType type);

    // How long a friend can still be taken along, for a rest in seconds; nothing when it is over.
    static std::string getRemainTime(long seconds);

private:
    void showGuardian(LayoutLoaderNode& root, const AssetToken& token) const;
    void showPlayer(LayoutLoaderNode& root);

    Supporter supporter;
    UnitNode* thumbnail = nullptr;
};

}
