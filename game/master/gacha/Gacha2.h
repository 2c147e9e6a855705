#pragma once

#include "engine/base/Color.h"
#include "game/master/gacha/GachaContent.h"

namespace korvan {

class DrewLotteryCount;
class GachaPlan;
class GachaRateTableRow;

// One gacha: what the player sees of it, and its single and its multiple draw.
class Gacha2 : public PackedRow<Gacha2, rows::Gacha2> {
public:
    // What ends the offer beside its schedules.
    enum class LimitType { NONE, WELCOME_PERIOD, COUNT, WELCOME_PERIOD_AND_COUNT };

    using GachaContent = korvan::GachaContent;

    explicit Gacha2(Source source);

    std::string getID() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getDescription() const { return row.description(); }
    std::string getHomeDescription() const { return row.home_description(); }
    std::string getImagePath() const { return row.image_path(); }
    std::string getFolderImagePath() const { return row.folder_image_path(); }
    std::string getCharaImagePath() const { return row.chara_image_path(); }
    std::string getSectionImagePath() const { return row.section_image_path(); }
    std::string getGachaImagePath() const { return row.gacha_image_path(); }
    std::string getFrameImagePath() const { return row.frame_image_path(); }
    std::string getUIVoiceId() const { return row.ui_voice_id(); }
    engine::Color getFontColor() const; // black unless it is written as "#rrggbb"
    std::string getNewsId() const { return row.news_id(); }
    bool getIsBalloonHidden() const { return row.is_balloon_hidden(); }
    bool getEnableConfirmDialog() const { return row.enable_confirm_dialog(); }
    std::vector<std::shared_ptr<GachaRateTableRow>> getRateTable() const;
    bool isProvisionPercentageEnabled() const { return row.provision_percentage_enabled(); }

    // The offer. GachaUtil has its rules.
    int getOrder() const { return row.order(); }
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }
    bool getShowTime() const { return row.show_time(); }
    bool getTutorial() const { return row.tutorial(); }
    int getLotteryCount() const { return row.lottery_count(); }
    int getPeriodAfterRegistration() const { return row.period_after_registration(); } // hours
    LimitType getLimitType() const;
    std::vector<std::string> getHiddenGachaMasterIds() const { return row.hidden_gacha_master_ids(); }
    std::string getGachaMenuType() const { return row.gacha_menu_type(); }

    // The gachas of a loop take turns: each multiple draw from one of them leads to the next.
    std::vector<std::string> getLoopGachaMasterIds() const { return row.loop_gacha_master_ids(); }
    bool isLoopGacha() const { return !getLoopGachaMasterIds().empty(); }
    bool isCurrentLoopGacha(const std::shared_ptr<DrewLotteryCount>& draws) const;

    // Null for a draw that isn't offered.
    const std::shared_ptr<GachaContent>& getSingleGacha() const { return single; }
    const std::shared_ptr<GachaContent>& getMultipleGacha() const { return multiple; }
    const std::shared_ptr<GachaContent>& getContent(GachaUiType type) const;

    // Those of the single draw, else of the multiple one.
    GachaSpendUnit getSpendUnit() const;
    std::string getSpendTicketMasterId() const; // "" unless one of them takes tickets

    // The pools: those of the multiple draw, else of the single one.
    bool hasDecidedSpot() const { return multiple && multiple->hasDecidedSpot(); }
    std::string getNormalSpotGachaContentId() const;
    std::string getDecidedSpotGachaContentId() const;
    std::vector<int> getBagsAcquisitions() const;

    bool belongsToMultipleGachaPlans() const { return row.gacha_plan_ids().size() > 1; }
    // Null unless it belongs to exactly one.
    std::shared_ptr<GachaPlan> getBelongedGachaPlan() const;

private:
    std::shared_ptr<GachaContent> single;
    std::shared_ptr<GachaContent> multiple;
};

}
