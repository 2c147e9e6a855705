#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

namespace korvan {

// Any other number looks like Normal.
enum class HeaderType { Normal, DeathParty };

// The backdrop of a menu screen: a picture in the middle of the display, and the header's ground across its top.
// A picture that can't be loaded is left empty.
class UIBackgroundNode : public engine::Node {
public:
    static engine::Ref<UIBackgroundNode> create(const AssetToken& token, HeaderType header);
    static void getRequiredAssets(AssetNames& files);

    UIBackgroundNode(AssetToken token, HeaderType header);

    // Both take the place of an earlier background.
    void setType(Resources::Background background) { setHomeBackground(Resources::getPath(background), nullptr); }
    // A token that isn't null takes the place of the node's own.
    void setHomeBackground(const std::string& path, const AssetToken& newToken);

    void setHeaderVisible(bool visible) { headerSprite->setVisible(visible); }

    // Null until a background is set.
    engine::Sprite* getBgSprite() const { return bgSprite; }
    engine::Sprite* getHeaderSprite() const { return headerSprite; }

private:
    AssetToken token;
    engine::Ref<engine::Sprite> bgSprite;
    engine::Ref<engine::Sprite> headerSprite;
};

// Adds the backdrop of a screen, with the ground of an ordinary header.
UIBackgroundNode* addBackdrop(
    engine::Node& screen, const AssetToken& token, Resources::Background background, int z = 0);

}
