#pragma once

#include "game/screens/events/invasions/InvasionSectionMenuControlable.h"
#include "game/screens/quest/SectionBannerMenuLayer.h"
#include "game/userdata/clock/DayWatch.h"

namespace korvan {

// The invasions: on one tab those that can be ridden now, on the other those that a key or time opens. Both are sorted
// and filtered alike. A panel on the left counts the player's keys and memories, and what is done for good.
class InvasionSectionMenuLayer : public SectionBannerMenuLayer, public InvasionSectionMenuControlable {
public:
    // For a room of several riders, only what they can ride together is listed.
    static engine::Ref<InvasionSectionMenuLayer> create(const AssetToken& token, bool isForRoom = false)
    {
        return engine::create<InvasionSectionMenuLayer>(token, isForRoom);
    }
    // Over the home: fetches the files first.
    static void open();
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, bool isForRoom);

    // Those that exist for the player now, in the chapter's order.
    static Sections getAvailableSections();
    // The one that the home advertises, or null.
    static Section findRecommendedSection(Sections among);

    void onEnter() override;
    // The first time, with a story.
    void show() override;
    // The player leaves by a touch beside the list.
    void handleBackKey() override {}

private:
    enum class Tab { PLAYABLE, UNPLAYABLE };

    void setUpTabs();
    void setUpPanel();
    void switchTab(Tab next);
    void openControlDialog();
    void showChoice() override;
    void onTimeOver() override { showChoice(); }
    bool noticeChange() override;
    void listSections();
    void updatePanel();
    void tellOfInvasions();

    std::string getEmptyText() const override;
    engine::Ref<Banner> createBanner(const Section& section) override;
    void fillBanner(Banner& banner, const Section& section) override;
    void markAsRead(const std::string&) override {}
    void openQuests(const Section& section) override;
    void prepareQuests(AbsMenuLayer& quests, const Section& section) override;

    Tab tab = Tab::PLAYABLE;
    bool isForRoom = false;
    DayWatch day;
    LayoutLoaderNode* panel = nullptr;
};

}
