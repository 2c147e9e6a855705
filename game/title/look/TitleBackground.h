#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

namespace engine {
class QAVNode;
}

namespace korvan {

// What stands behind a title and is heard with it. All its files are packaged.
struct TitleBackground {
    Resources::Background picture;
    Resources::Music music;
    void (*decorate)(engine::Sprite& picture) = nullptr;
    std::vector<Resources::QAV> animations = {}; // those that `decorate` adds

    // `titleId` is the id of the scenario that the title belongs to.
    static TitleBackground of(const std::string& titleId, bool isReturnFromOpening);

    // The picture in the middle of the screen, with its animations and particles.
    engine::Ref<engine::Sprite> createSprite() const;
    void playMusic() const;
    void getRequiredAssets(AssetNames& files) const;

    static engine::Ref<engine::Sprite> createPlain(Resources::Background picture);

    // Null when the file is damaged.
    static engine::Ref<engine::QAVNode> createAnimation(const std::string& name);
};

}
