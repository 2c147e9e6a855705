#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/animation/movies.h"

namespace korvan {

// The count of a combo or of a barrage: an animation with movies for each of three digits, of which only those jump
// that have changed. It is made when it is first played.
class HitCounter {
public:
    struct Kind {
        Resources::QAV file;
        std::string_view title;
        // These are followed by the digit's place, from 1 for the ones.
        std::string_view appearance;
        std::array<std::string_view, 3> faces;
    };

    HitCounter(const AssetToken& token, engine::Node& parent, const Kind& kind)
        : token(token)
        , parent(parent)
        , kind(kind)
    {
    }

    // Nothing below 1; at most 999 is shown.
    void play(int count);
    void hide();
    void update(float seconds);

private:
    void showDigit(size_t index, std::string_view label);

    AssetToken token;
    engine::Node& parent;
    const Kind& kind;
    engine::Ref<engine::QAVNode> animation;
    std::array<std::string_view, 3> shownDigits; // as labels, from the ones; "" for none
};

class BikeComboNode : public HitCounter {
public:
    static constexpr Kind KIND{ Resources::QAV::Combo, "comboLabel", "comboNumber_",
        { "comboCount_", "comboCountShadow1_", "comboCountFrame_" } };

    BikeComboNode(const AssetToken& token, engine::Node& parent)
        : HitCounter(token, parent, KIND)
    {
    }
};

class BikeBarrageCountNode : public HitCounter {
public:
    static constexpr Kind KIND{ Resources::QAV::BarrageCount, "barrageLabel", "barrageNumber_", { "barrageCount_" } };

    BikeBarrageCountNode(const AssetToken& token, engine::Node& parent)
        : HitCounter(token, parent, KIND)
    {
    }
};

}
