#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "tests/support/Screen.h"

namespace support {

inline constexpr engine::Point THUMBNAIL_MIDDLE{ 356, 356 };

// A screen with one thumbnail, and a trail of what it has reported.
class ThumbnailScreen : public testing::Test, public Screen {
protected:
    template <class T>
    engine::Ref<T> place(engine::Ref<T> thumbnail)
    {
        thumbnail->setPosition({ 300, 300 });
        return add(thumbnail);
    }

    // The tags of the layout's parts that aren't hidden, in rising order, a label's with its text: "12:Lv 5 33 38".
    static std::string describe(const engine::Node& thumbnail)
    {
        std::map<int, std::string> parts;
        for (const auto& part : thumbnail.getChildren().front()->getChildren()) {
            auto* label = dynamic_cast<engine::Label*>(part.get());
            if (part->isVisible())
                parts[part->getTag()] = std::to_string(part->getTag()) + (label ? ":" + label->getString() : "");
        }
        std::string text;
        for (const auto& [tag, part] : parts)
            text += (text.empty() ? "" : " ") + part;
        return text;
    }

    static std::string pictureOf(const engine::Sprite* sprite)
    {
        return std::filesystem::path(sprite->getTexture()->getPath()).stem();
    }

    // What is reported of a finger that comes down in the middle, moves sideways, rests and is lifted.
    std::string touch(float distance, float seconds)
    {
        trail.clear();
        press(THUMBNAIL_MIDDLE);
        moveTo(THUMBNAIL_MIDDLE + engine::Point{ distance, 0 });
        wait(seconds);
        release();
        return trail;
    }

    std::string trail;
};

}
