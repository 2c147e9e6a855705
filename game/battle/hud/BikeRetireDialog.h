#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks whether to give the run up, in words that suit its kind. What Yes and No do is the opener's part. In a room it
// closes by itself once the others have gone on without the player.
class BikeRetireDialog : public AbsDialog {
public:
    static void getRequiredAssets(AssetNames& names);
    static engine::Ref<BikeRetireDialog> create(const AssetToken& token)
    {
        return engine::create<BikeRetireDialog>(token);
    }
    bool init(const AssetToken& token);

    void update(float seconds) override;

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
};

}
