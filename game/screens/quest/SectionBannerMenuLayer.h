#pragma once

#include "game/screens/quest/QuestSectionMenuBaseLayer.h"
#include "game/ui/menu/rows/MenuItemQuestImageNode.h"

namespace korvan {

// A menu that lists sections as banners, the recommended ones in a frame at the top. Each is filled when it first
// scrolls into view. The menu remembers which sections the player has opened; the home's special quests share that
// memory.
class SectionBannerMenuLayer : public QuestSectionMenuBaseLayer {
public:
    using Banner = MenuItemQuestImageNode;

    static void getRequiredAssets(AssetNames& files);

    // Around the stay of a list of quests that was opened from here.
    void setShowQuestCallback(Callback callback) { showQuestCallback = std::move(callback); }
    void setDismissQuestCallback(Callback callback) { dismissQuestCallback = std::move(callback); }
    // When the player has opened the last section that was new.
    void setOnAllSectionsReadCallback(Callback callback) { onAllSectionsReadCallback = std::move(callback); }

    // As a tap on its banner does; nothing for one that isn't listed.
    void openSection(const std::string& sectionId);
    // The same with a list that is ready. Nothing slides.
    void openAtOnce(AbsMenuLayer& quests, const Section& section);

    void onEnter() override;
    void update(float seconds) override;

protected:
    static void addPictures(AssetNames& files, const Sections& sections);
    bool isAllQuestCleared(const Section& section) const;

    // The place, what is listed there, and the title above it.
    bool init(const AssetToken& token, const std::shared_ptr<ScenarioMaster>& scenario,
        const std::shared_ptr<ChapterMaster>& chapter, Sections sections, Resources::Image title);

    // What stands in place of an empty list.
    virtual std::string getEmptyText() const;
    void initItems() override;
    virtual engine::Ref<Banner> createBanner(const Section& section);
    virtual void fillBanner(Banner& banner, const Section& section);
    void showMarks(Banner& banner, const Section& section) const;
    // Begins anew with the banners that are listed now.
    void fillBanners();
    void onTimeOver() override;
    virtual bool isCleared(const Section& section) const { return isAllQuestCleared(section); }
    virtual void openQuests(const Section& section);
    // A list of quests is about to be shown over this menu.
    virtual void prepareQuests(AbsMenuLayer&, const Section&) {}
    virtual void markAsRead(const std::string& sectionId);

    int recommendationCount = 0; // of the sections at the top

private:
    void showQuests(AbsMenuLayer& quests, const Section& section, bool isAnimated);
    void onSelectedImageItem(int index, MenuItemImageNode* item) override;
    Section findSection(const std::string& id) const;
    Banner* findBanner(const std::string& sectionId) const;

    std::vector<Banner*> bannersToFill;
    Callback showQuestCallback;
    Callback dismissQuestCallback;
    Callback onAllSectionsReadCallback;
};

}
