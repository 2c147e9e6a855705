#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"

#include <array>

namespace korvan {

class BikeUnitEffectLayer;

// A figure turns into another. Its own sprite is hidden, and pictures of the old and the new form, each with a
// silhouette for the flashes, follow the movies of a motion that plays between a back and a front effect. The motion's
// events say when each of them is there. When the swap is dropped, the figure's own sprite is back.
class PictureSwap : public engine::RefCounted {
public:
    struct Script {
        std::vector<std::string> files; // back, front, motion
        engine::Ref<engine::Sprite> figure;
        engine::Point origin; // of the animations and the old picture
        std::string beforePicture;
        std::string afterPicture; // with "", the old one stays to the end
        std::function<engine::Point(engine::Size picture)> placeAfter;
        bool isMirrored = false;

        // The motion's events that the owner wants to hear, after the swap has done its own part.
        std::vector<std::string> events;
        std::function<void(const std::string& event)> onEvent;
    };

    // Null, and nothing is shown, unless there are all three animations.
    static engine::Ref<PictureSwap> play(BikeUnitEffectLayer& layer, const AssetToken& token, Script script);

    PictureSwap(BikeUnitEffectLayer& layer, Script script);

    // Places the pictures. True until the motion has ended.
    bool update();

protected:
    ~PictureSwap() override;

private:
    struct Form {
        const char* movie;
        const char* colorMovie;
        engine::Point origin;
        engine::Ref<engine::Sprite> picture;
        engine::Ref<engine::Sprite> silhouette;
    };

    void start(const AssetToken& token, const std::array<engine::Ref<engine::QAVNode>, 3>& files);
    void prepare(Form& form, const AssetToken& token, const std::string& picture) const;
    void onMotionEvent(const std::string& event);
    void follow(const Form& form) const;

    engine::Ref<BikeUnitEffectLayer> layer;
    Script script;
    std::array<engine::Ref<engine::QAVNode>, 3> animations;
    Form before{ "unitBefore", "unitColorBefore" };
    Form after{ "unitAfter", "unitColorAfter" };
    bool wasLayerVisible;
    bool wasFigureVisible;
};

}
