#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace engine {
class Sprite;
}

namespace korvan {

// Something large that now and then rushes by in front of the bike, one at a time. Most places have none.
class ForegroundDecoration : public engine::Node {
public:
    // "" for none.
    void setPicture(const AssetToken& token, const std::string& name);
    void advance(float dt, float dx);

private:
    void setOut();

    engine::Sprite* sprite = nullptr;
    float secondsToNext = 0;
};

}
