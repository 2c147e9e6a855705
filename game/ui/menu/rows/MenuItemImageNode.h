#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/ui/menu/rows/MenuItemNode.h"

namespace korvan {

// A row that is a picture cut to shape, with its schedule and campaign texts on backings.
class MenuItemImageNode : public MenuItemNode {
public:
    using MenuItemNode::setScheduleString;
    void setScheduleString(const std::string& text) override;
    void setCampaignMessage(const std::string& text) override;

    // Only the first call counts. Where the asset is missing, the default picture shows with the text on it.
    void replaceImage(const std::string& path, const std::string& defaultString);
    void setDefaultString(const std::string& text);
    virtual std::string getDefaultImagePath() const = 0;

    // The name that is painted into the picture.
    std::string_view getReadableText() const override { return paintedName; }

    // A local file, which shows around the frame.
    void setBackgroundImage(const std::string& file);

    // Lets the schedule text blink.
    virtual void runAnimation();

protected:
    // Where a layout has the parts in which picture rows differ.
    struct PictureTags {
        int mask;
        int defaultString;
        int clearMark = NO_TAG;
        int completeMark = NO_TAG;
    };

    void loadPictureFrame(Resources::Layout layout, const PictureTags& tags);

private:
    engine::Ref<engine::Sprite> imageSprite;
    engine::Ref<Node> imageMask;
    Label* defaultStringLabel = nullptr;
    std::string paintedName;
    bool imageReplaced = false;
};

}
