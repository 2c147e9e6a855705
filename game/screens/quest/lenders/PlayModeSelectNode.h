#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

// One of the big buttons that ask how to ride. A cover lies over it while it is on its way.
class PlayModeSelectNode : public engine::Node {
public:
    enum class Type { SINGLE = 1, MULTI, ROOM, LOBBY };

    static engine::Ref<PlayModeSelectNode> create(const AssetToken& token, Type type, std::function<void()> onPressed)
    {
        return engine::create<PlayModeSelectNode>(token, type, std::move(onPressed));
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, Type type, std::function<void()> onPressed);

    void setEnable(bool enable) { button->setResting(!enable); }
    engine::Rect getButtonRect() const; // in the world
    engine::Node* getNotDisplaySprite() const { return cover; }

private:
    Button* button = nullptr;
    engine::Node* cover = nullptr;
};

}
