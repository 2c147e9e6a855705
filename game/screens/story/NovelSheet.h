#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// Keeps the sheet of the balloons, film strips and arrows loaded for as long as it lives.
class NovelSheet {
public:
    static void getRequiredAssets(AssetNames& files);

    explicit NovelSheet(const AssetToken& token);
    NovelSheet(const NovelSheet&) = delete;
    ~NovelSheet();

    // Black, over the whole screen. It stays good after the sheet has gone.
    engine::Ref<engine::Sprite> createOverlay() const;

    // One of its pictures, while a sheet lives. Never null: a missing one is empty.
    static engine::Ref<engine::Sprite> createSprite(const std::string& frameName);

private:
    std::string path; // "" when it couldn't be loaded
};

}
