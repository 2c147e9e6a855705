#pragma once

#include "game/assets/AssetToken.h"

namespace korvan {

class LayoutLoaderNode;
class Unit2;

// Tells what a rider's multi skill does, as long as a finger rests on its button.
class MultiSkillWindow {
public:
    explicit MultiSkillWindow(LayoutLoaderNode& layout);

    void show(const AssetToken& token, const std::shared_ptr<Unit2>& unit);
    void hide();

private:
    LayoutLoaderNode& layout;
};

}
