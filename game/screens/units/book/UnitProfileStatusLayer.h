#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class FastScrollView;
class SkillMaster;
class Unit2;

// The tab of what a unit is worth and can do, at its best. It shows the values of the unit that it is given.
class UnitProfileStatusLayer : public engine::Layer {
public:
    using Unit = std::shared_ptr<Unit2>;

    static engine::Ref<UnitProfileStatusLayer> create(const AssetToken& token)
    {
        return engine::create<UnitProfileStatusLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);
    bool init(const AssetToken& granted);

    // Once. `masked`: the player hasn't met the unit, and sees question marks. The tab lies in that scroll view.
    void setUnitStatus(const Unit& shown, FastScrollView* scroll, bool masked);

    bool getShowMultiSkill() const { return showMultiSkill; }
    void setShowMultiSkill(bool show);

private:
    void showValues();
    void showQuestionMarks();
    void showLeaderSkill();
    void showLimitBreak();
    void updateSkillSection();
    void showSkill(const SkillMaster* skill);
    void showTransformationSkill();
    void fitBlocks();
    void cutBottom(float height);
    void addSkillSwitch(FastScrollView* scroll);

    void write(int labelTag, const std::string& text);

    AssetToken token;
    engine::Ref<LayoutLoaderNode> statusNode;
    Unit unit;
    bool isMasked = false;
    bool showMultiSkill = false;
};

}
