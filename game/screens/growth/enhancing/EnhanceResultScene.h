#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class EnhanceResultSequence;
class Unit2;

// What an enhancement has made of a unit: its values before, and beside them those that the sequence has reached. A tap
// hurries each step on, and skipping shows the end at once.
class EnhanceResultScene : public SceneBase {
public:
    using Unit = std::shared_ptr<Unit2>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);

private:
    void showFrame();
    void showBefore();
    void showAfter(int level, int skillLevel);
    void writeAfter(int label, int arrow, const std::string& text);
    void addSequence();
    void onOkPressed();

    Unit before;
    Unit after;
    engine::Ref<LayoutLoaderNode> layout;
    EnhanceResultSequence* sequence = nullptr;
    Lock lock;
};

}
