#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// The character beside the mission lists and her speech. The layout's own picture stands in for none.
class HomeOrderChara {
public:
    using Callback = std::function<void()>;

    HomeOrderChara(engine::Sprite* sprite, engine::Label* speech);

    // "" gives the usual greeting, and the layout's picture.
    void setCharaMessage(const std::string& text);
    void setCharaImage(const AssetToken& token, const std::string& path);
    bool shows(const std::string& path) const { return path == currentImage; }

    // Slides out, runs `whileAway`, and slides in again. It takes the place of a change that is under way.
    void change(Callback whileAway, Callback onBack);
    bool isChanging() const { return sprite->getNumberOfRunningActions() > 0; }

    bool covers(engine::Point place) const { return sprite->getWorldBoundingBox().contains(place); }

private:
    engine::Sprite* sprite;
    engine::Label* speech;
    engine::Ref<engine::Texture> defaultTexture;
    engine::Point homePosition;
    std::string currentImage;
};

}
