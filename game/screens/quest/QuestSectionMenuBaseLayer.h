#pragma once

#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/story/QuestPlace.h"
#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

// The base of the menus that list sections. A subclass chooses the place and its sections; this base fills plain rows
// with their names and times, and makes the list of quests that fits a section.
class QuestSectionMenuBaseLayer : public AbsMenuLayer {
public:
    using Section = std::shared_ptr<SectionMaster>;
    using Sections = std::vector<Section>;
    using UseMenu = std::function<void(AbsMenuLayer& quests)>;

    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    int getItemCount() override { return static_cast<int>(sections.size()); }
    const Sections& getSections() const { return sections; }

    // Whether the section is in season, and one of its quests is unlocked.
    static bool checkSectionHasQuest(const Section& section);

    // Makes the list of a section's quests, but doesn't show it. Some kinds need files of their own, and come later.
    void createNextQuestMenuLayer(const Section& section, UseMenu use);

protected:
    void updateSimpleItemNode(int index, MenuItemSimpleNode* row) override;
    void setCampaignMessage(int index, MenuItemNode& row) const;

    template <class Menu>
    void openFetched(const QuestPlace& place, const UseMenu& use);

    std::shared_ptr<ScenarioMaster> scenario;
    std::shared_ptr<ChapterMaster> chapter;
    Sections sections; // by row
    QuestCampaign::List campaigns;
};

}
