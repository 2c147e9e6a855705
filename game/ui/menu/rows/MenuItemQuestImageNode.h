#pragma once

#include "game/ui/menu/rows/MenuItemImageNode.h"
#include "game/userdata/quests/QuestOpenUtil.h"

namespace korvan {

class QuestCampaign;

// The picture row of a section: its time left, its campaigns, whether a key opens it, and its memory lock.
class MenuItemQuestImageNode : public MenuItemImageNode {
public:
    using Section = std::shared_ptr<SectionMaster>;
    using Campaigns = std::vector<std::shared_ptr<QuestCampaign>>;

    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, Section section);

    // Fills the row, once until `clear`.
    void show(const Campaigns& campaigns);
    void clear() { shown = false; }

    // The steps of `show`.
    void updateCampaignMessage(const Campaigns& campaigns);
    void updateScheduleString();
    void updateQuestOpenKeyStatus();
    void updateKiokuStatus();
    void displayQuestOpenSectionItem(QuestOpenStatus status);
    void showKiokuLockSprites(bool visible);
    // The time left and the key's mark take turns.
    void runAnimation() override;

    void showPointMissionLabel();

    std::string getSectionId() const;
    bool getIsOpenedByQuestOpenKey() const { return isOpenedByQuestOpenKey; }
    // Set it before `show`.
    bool getScheduleLabelVisible() const { return scheduleLabelVisible; }
    void setScheduleLabelVisible(bool visible) { scheduleLabelVisible = visible; }

protected:
    // Shows the picture; false when the row is filled already.
    bool beginFilling();

private:
    // Whether the section's own schedules are closed and only a key opens it.
    bool needsKey() const;
    bool showTimeOfOpening();

    Section section;
    bool shown = false;
    bool isOpenedByQuestOpenKey = false;
    bool scheduleLabelVisible = true;
};

}
