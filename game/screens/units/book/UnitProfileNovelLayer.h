#pragma once

#include "game/screens/units/book/UnitProfileRowsLayer.h"

namespace korvan {

class UnitNovelMaster;
class UnitNovelPlayer;

// The tab of a unit's stories. A tap plays one, or says what releases it; a long press shows what it gives.
class UnitProfileNovelLayer : public UnitProfileRowsLayer {
public:
    using Story = std::shared_ptr<UnitNovelMaster>;

    static engine::Ref<UnitProfileNovelLayer> create(const AssetToken& token)
    {
        return engine::create<UnitProfileNovelLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::vector<std::string>& ids);
    bool init(const AssetToken& granted);

    // `onClosed` follows every story and every dialog that the tab has opened.
    void setUnitNovel(std::vector<std::string> ids, FastScrollView* scroll, Callback onClosed);

    static std::string getReleaseConditionMessage(const UnitNovelMaster& story);

private:
    void showStories();
    void open(const Story& story, bool isReleased);

    UnitNovelPlayer* player = nullptr;
    std::vector<std::string> storyIds;
    Callback onClosedCallback;
};

}
