#pragma once

#include "game/ui/dialogs/ImageDialog.h"

namespace korvan {

class Unit2;

// Tells where a unit that the player lacks can be found.
class EvolveHintDialog : public ImageDialog {
public:
    static engine::Ref<EvolveHintDialog> create(const AssetToken& token)
    {
        return engine::create<EvolveHintDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::shared_ptr<Unit2>& unit);
    bool init(const AssetToken& granted);

    void setUnit(const std::shared_ptr<Unit2>& unit);
};

}
