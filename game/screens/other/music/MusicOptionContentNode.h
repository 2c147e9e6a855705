/*
 * Keeps a disc's picture together with the id of the option it stands for, for use in the carousel
 * of MusicOptionLayer.
 */
#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// The disc of one music option, grey while the option is locked.
class MusicOptionContentNode : public engine::Node {
public:
    static engine::Ref<MusicOptionContentNode> create(const AssetToken& token, const std::string& optionId)
    {
        return engine::create<MusicOptionContentNode>(token, optionId);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& optionId);
    bool init(const AssetToken& token, const std::string& optionId);

    const std::string& getMusicOptionMasterId() const { return musicOptionMasterId; }
    engine::Sprite* getCDSprite() const { return cdSprite; }

private:
    std::string musicOptionMasterId;
    // Belongs to the layout below this node, not to this pointer; null until init has run.
    engine::Sprite* cdSprite = nullptr;
};

}
