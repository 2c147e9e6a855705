#pragma once

#include "game/screens/growth/common/EvolutionList.h"
#include "game/ui/unitbox/UnitBoxControlable.h"

#include <set>

namespace korvan {

class EvolveUnit;
class Unit2;
class UnitEvolveMaster;

// The list of all that the player could evolve, what can evolve now first. Each piece of a stack has a row of its own.
class EvolveUnitSetLayer : public EvolutionList<std::shared_ptr<Unit2>>, public UnitBoxControlable {
public:
    using Units = std::vector<Unit>;

    static void getRequiredAssets(AssetNames& files);
    // `lesson`: the evolution that a lesson is about, or null.
    static void getRequiredContentAssets(AssetNames& files, const std::shared_ptr<UnitEvolveMaster>& lesson);

    // Fills the scroll view.
    bool init(const AssetToken& granted, FastScrollView* view);
    void onEnter() override;

    void setOnEvolveUnitPressed(std::function<void(EvolveUnit)> callback) { onEvolveUnitPressed = std::move(callback); }
    // After each change of what the list shows.
    void setOnControlCallback(std::function<void()> callback) { onControlCallback = std::move(callback); }

    bool hasItems() const { return getItemCount() > 0; }
    // Also when the filter hides them all.
    bool hasCandidates() const { return !baseUnits.empty(); }
    EvolveUnit getCandidate(const Unit& unit) const;

    // Leaves only the unit that a lesson lends, in a list that nothing changes any more: the lesson's finger points at
    // the first row, where the player's own units might stand.
    void addTutorialUnits(const UnitEvolveMaster& lesson);

    void filterBy(const FilterTypes& types) override;
    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;

private:
    static Units findCandidates();
    void onTargetPressed(const Unit& unit) override;
    Unit getTargetUnit(const Unit& unit) const override { return unit; }
    void showChoice() override;
    void readAgain();

    std::function<void(EvolveUnit)> onEvolveUnitPressed;
    std::function<void()> onControlCallback;
    Units baseUnits;
    std::set<std::string> deckUnitIds;
    bool isTutorialMode = false;
    bool isFresh = true;
};

}
