/*
 * One results panel serves two kinds of result through a table of differences: a Look names the
 * layout, the units' places and the function that makes a unit's bar. Each create hands its Look
 * on to init, and the subclass for shared runs changes nothing but that choice. Asset lists depend
 * on the Look too, so they have to be asked for with the one that init gets.
 */
#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/battle/rules/formulas/RunBonuses.h"
#include "game/platform/sound/CountingSound.h"
#include "game/screens/results/shared/ResultPanel.h"
#include "game/screens/results/shared/RollingNumber.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <array>

namespace engine {
class Label;
}

namespace korvan {

class BikeQuest;
class ResultUnitBar;
class Unit2;

// The party that rode, each unit with its bar, under the experience that every one of them gets.
class BikeResultUnitLayer : public ResultPanel {
public:
    using Quest = std::shared_ptr<BikeQuest>;

    // What the kinds of results differ in. The tags are the units' places, from the left.
    struct Look {
        Resources::Layout layout;
        std::array<int, 5> holders;
        void (*addUnitAssets)(AssetNames& files);
        // A plain function pointer, so a create that returns a Ref to its own subclass doesn't fit
        // as it is. A lambda without captures does, and can convert the Ref.
        engine::Ref<ResultUnitBar> (*createUnit)(
            const AssetToken& token, const std::shared_ptr<Unit2>& before, const std::shared_ptr<Unit2>& after);
        bool waitsForBars; // else it ends with its own count
    };
    static const Look SOLO;
    static const Look SHARED;

    static engine::Ref<BikeResultUnitLayer> create(const AssetToken& token, const Quest& quest, bool isTraining)
    {
        return engine::create<BikeResultUnitLayer>(token, quest, isTraining, SOLO);
    }
    static void getRequiredAssets(AssetNames& files, const Look& look = SOLO);
    static void getRequiredContentAssets(AssetNames& files, const Quest& quest);
    bool init(const AssetToken& token, const Quest& quest, bool isTraining, const Look& look);

    void startAnimation(Callback onEnd) override;
    void playEndAnimation(Callback onHidden) override;

    void update(float seconds) override;

private:
    // The tags after STREAK count on from 11: BONUS is 12, TICKET_ICON 13, TICKET_LABEL 14 and
    // TRAINING 15. A new name put between them would shift those behind it.
    enum Tag { CAPTION = 1, EXPERIENCE = 3, STREAK = 11, BONUS, TICKET_ICON, TICKET_LABEL, TRAINING };

    void addUnits(const AssetToken& token, const BikeQuest& quest);
    void startCounting();
    void onUnitDone();
    engine::Label* label(Tag tag) const;

    // Not a copy: the Look has to outlive the layer, as the static SOLO and SHARED do.
    const Look* look = nullptr;
    engine::Ref<LayoutLoaderNode> layout;
    RunBonuses bonuses;
    int total = 0;
    RollingNumber experience;
    RollingNumber bonus;
    // Plain pointers, which don't keep the bars alive.
    std::vector<ResultUnitBar*> units;
    size_t unitsDone = 0;
    Callback onEnded;
    CountingSound ticking;
};

// That of a shared run.
class BattleResultUnitLayer : public BikeResultUnitLayer {
public:
    static engine::Ref<BattleResultUnitLayer> create(const AssetToken& token, const Quest& quest, bool isTraining)
    {
        return engine::create<BattleResultUnitLayer>(token, quest, isTraining, SHARED);
    }
    static void getRequiredAssets(AssetNames& files) { BikeResultUnitLayer::getRequiredAssets(files, SHARED); }
};

}
