#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/screens/results/shared/ExperienceCount.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class ProgressBarNode;
class Unit2;
class UnitNode;

// A unit over a bar that fills with the experience of a run, level by level. What else it tells of the growth is up to
// the kind of result.
class ResultUnitBar : public engine::Node {
public:
    using Callback = std::function<void()>;
    using Unit = std::shared_ptr<Unit2>;

    // The layout, and the tags of its parts.
    struct Look {
        Resources::Layout layout;
        int thumbnail;
        int levelUp;
        int bar;
        bool growsAtOnce = false; // the thumbnail changes with the first level-up, not at the end
    };

    static void getRequiredAssets(AssetNames& files, const Look& look);
    static void getRequiredContentAssets(AssetNames& files, const Unit& before, const Unit& after);
    bool init(const AssetToken& token, Unit before, Unit after, const Look& look);

    // The bar takes so long for that much experience.
    void startAnimation(int experience, float duration, Callback onEnd);

    void update(float seconds) override;

    ProgressBarNode* getProgressBar() const;
    int getShownLevel() const { return count.getLevel(); }

protected:
    // The bar has arrived: shows what the unit's values have become.
    virtual void showGrowth() {}

    Unit before;
    Unit after;
    engine::Ref<LayoutLoaderNode> layout;

private:
    void showExperience();
    void playLevelUpAnimation();
    void showGrownUnit();
    void finish();

    AssetToken token;
    Look look{};
    UnitNode* thumbnail = nullptr;
    ExperienceCount count;
    double perSecond = 0;
    Callback onEnded;
};

}
