#pragma once

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/AssetToken.h"
#include "game/master/schema/tips_rows.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace engine {
class Texture;
}

namespace korvan {

// The full screen for a long wait: a spinner, a caption, a percentage, and tips that take turns every five seconds.
// Its owner adds it to a scene, feeds it the progress and removes it.
class RichLoadingLayer : public engine::ColorLayer {
public:
    enum Type {
        RICH_LOADING_TIPS, // a tip hides the progress
        RICH_LOADING_TIPS_AND_PROGRESS,
        RICH_LOADING_PROGRESS_ONLY, // over whatever the scene shows
    };

    static engine::Ref<RichLoadingLayer> create(const AssetToken& token)
    {
        return engine::create<RichLoadingLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void setType(Type newType);

    // Shows one of them at once, and the others in order after it. Their pictures are fetched in the background: until
    // its picture is there, a tip is text only.
    void setTipsList(const std::vector<rows::Tips>& rows);

    // In percent. The screen follows in the next frame.
    void setProgress(int percent);
    int getProgress() const { return progress; }

    // Replaces the status line, and empties the caption.
    void setStatusMessage(const std::string& message);

    // Either way it ends the dimming.
    void visibleBackground(bool visible);

    void startUpdate();
    void stopUpdate() { unscheduleAll(); }

protected:
    void updateProgress();

    AssetToken token;

private:
    // A copy, since the master data may be replaced under a loading screen.
    struct Tip {
        std::string title;
        std::string text;
        std::string imageName;
    };

    void loadLayout();
    void reloadLayout();
    void updateTipsAvailability();
    void scheduleTips();
    void updateTips();
    void showTipImage(engine::Ref<engine::Texture> texture);
    void drawProgress();

    void setCenterVisible(bool visible);
    void setProgressVisible(bool visible);
    void setUnitVisible(bool visible);
    void setPartsVisible(std::initializer_list<int> tags, bool visible);

    engine::Ref<engine::ColorLayer> background;
    engine::Ref<LayoutLoaderNode> layoutRoot;
    engine::Ref<engine::Node> tipSprite;
    Type type = RICH_LOADING_TIPS_AND_PROGRESS;
    std::vector<Tip> tips;
    int tipIndex = 0; // of the tip shown last
    int progress = 0;
    bool tipsStarted = false;
    bool updateStarted = false;
};

}
