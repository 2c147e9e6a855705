#pragma once

#include "game/screens/results/units/ResultUnitBar.h"

namespace korvan {

// With the unit's values of before, and beside them those that the run has raised.
class BikeResultUnitNode : public ResultUnitBar {
public:
    static engine::Ref<BikeResultUnitNode> create(const AssetToken& token, Unit before, Unit after);
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, Unit before, Unit after);

private:
    void showGrowth() override;
};

// Only the bar, for a shared run.
class BattleResultUnitNode : public ResultUnitBar {
public:
    static engine::Ref<BattleResultUnitNode> create(const AssetToken& token, Unit before, Unit after);
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, Unit before, Unit after);
};

// For a duel's bonus: a raised value takes the place of the old one, in the colour of the layout.
class BikeDeathPartyResultUnitNode : public ResultUnitBar {
public:
    static engine::Ref<BikeDeathPartyResultUnitNode> create(const AssetToken& token, Unit before, Unit after);
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, Unit before, Unit after);

private:
    void showGrowth() override;

    engine::Color raisedColor;
};

}
