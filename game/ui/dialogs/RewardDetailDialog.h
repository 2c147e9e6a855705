#pragma once

#include "game/ui/dialogs/ImageDialog.h"

namespace korvan {

// Tells what a reward is, for a player who has tapped it in a list: its name, a text, its picture and OK.
class RewardDetailDialog : public ImageDialog {
public:
    static engine::Ref<RewardDetailDialog> create(const AssetToken& token);
    static void getRequiredContentAssets(AssetNames& files, const std::string& imagePath);
    bool init(const AssetToken& token);

    // The picture is a local file, already resolved through the token, and keeps its own size.
    void setReward(const std::string& name, const std::string& text, const std::string& imageFile);
};

}
