/*
 * Uses the ImageDialog layout for a single reward with an OK button. The picture is made straight
 * from a file path instead of being looked up by name, and an empty path becomes a null node,
 * which showParts leaves out.
 */
#include "game/ui/dialogs/RewardDetailDialog.h"

#include "engine/graphics/nodes/Sprite.h"

namespace korvan {

engine::Ref<RewardDetailDialog> RewardDetailDialog::create(const AssetToken& token)
{
    return engine::create<RewardDetailDialog>(token);
}

void RewardDetailDialog::getRequiredContentAssets(AssetNames& files, const std::string& imagePath)
{
    // Only the picture; the layout is listed by the inherited getRequiredAssets.
    files.insert(imagePath);
}

bool RewardDetailDialog::init(const AssetToken& granted)
{
    return ImageDialog::init(granted, DIALOG_TYPE_OK);
}

void RewardDetailDialog::setReward(const std::string& name, const std::string& text, const std::string& imageFile)
{
    showParts(name, text, imageFile.empty() ? nullptr : engine::Sprite::create(imageFile));
}

}
