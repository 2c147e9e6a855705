#pragma once

#include "game/base/Json.h"
#include "game/master/elements/Element.h"

namespace korvan {

class Friend;
class QuestMaster;
class StrongSupporter;
class Supporter;
class Unit2;
class UnitLender;

// Whoever is taken along on a quest, and the slot whose unit they lend for it.
class QuestSupporter {
public:
    explicit QuestSupporter(std::shared_ptr<Friend> source);
    explicit QuestSupporter(std::shared_ptr<Supporter> source);
    explicit QuestSupporter(std::shared_ptr<StrongSupporter> source);
    // From what `toJson` gave. A strong supporter whom the tables have lost leaves it blank, without units.
    explicit QuestSupporter(json_t* saved);
    JsonPtr toJson() const;

    // The unit that a quest lends when no supporter is chosen; null if it has none.
    static std::shared_ptr<Unit2> createDefaultUnit(const QuestMaster& quest);

    std::string getID() const;
    std::string getName() const;
    int getLevel() const;
    long getLastAccessedAt() const;
    std::shared_ptr<Unit2> getLeaderUnit() const;

    const std::shared_ptr<Friend>& getFriend() const { return asFriend; }
    bool isFriend() const { return asFriend != nullptr; }
    bool isFavorite() const;
    bool isStrongSupporter() const { return strongSupporter != nullptr; }

    RentalUnitType getCurrentRentalUnitType() const { return currentType; }
    void setCurrentRentalUnitType(RentalUnitType type) { currentType = type; }
    std::shared_ptr<Unit2> getRentalUnit(RentalUnitType type) const;
    std::shared_ptr<Unit2> getCurrentRentalUnit() const { return getRentalUnit(currentType); }
    bool isSetRentalUnitAtLeasetOne() const;

    // The run has started: a friend now rests, and a stranger isn't offered again.
    void setUsed() const;

private:
    const UnitLender& lender() const;

    std::shared_ptr<Friend> asFriend;
    std::shared_ptr<Supporter> supporter;
    std::shared_ptr<StrongSupporter> strongSupporter;
    RentalUnitType currentType = RentalUnitType::FREE;
};

}
