#pragma once

#include "game/master/gacha/CombinationGacha.h"
#include "game/master/gacha/SimpleGacha.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/gacha_rows.h"

namespace korvan {

enum class GachaUiType { SINGLE, MULTIPLE };
enum class GachaType { SIMPLE, COMBINATION };

inline constexpr Word<GachaUiType> GACHA_UI_TYPES[] = {
    { "single", GachaUiType::SINGLE },
    { "multiple", GachaUiType::MULTIPLE },
};
inline constexpr Word<GachaType> GACHA_TYPES[] = {
    { "simple", GachaType::SIMPLE },
    { "combination", GachaType::COMBINATION },
};

// One of the two draws that a gacha offers.
class GachaContent : public PackedRow<GachaContent, rows::GachaDetail> {
public:
    explicit GachaContent(Source source);

    GachaUiType getUiType() const { return valueOf(GACHA_UI_TYPES, row.ui_type(), GachaUiType::MULTIPLE); }
    std::string getName() const { return row.name(); }
    std::string getDescription() const { return row.description(); }
    GachaType getType() const { return valueOf(GACHA_TYPES, row.type(), GachaType::COMBINATION); }
    std::string getID() const { return row.id(); }
    std::string getScratchMasterId() const { return row.scratch_master_id(); }
    int getScratchLotteryCount() const { return row.scratch_lottery_count(); }
    std::vector<std::string> getExtraRewardCandidateIds() const { return row.extra_reward_candidate_ids(); }

    // One of the first two is set, by the type. The third is the same object.
    const std::shared_ptr<SimpleGacha>& getSimpleGacha() const { return simple; }
    const std::shared_ptr<CombinationGacha>& getCombinationGacha() const { return combination; }
    std::shared_ptr<GachaDetail> getGachaDetail() const;

    GachaSpendUnit getSpendUnit() const { return getGachaDetail()->getSpendUnit(); }
    std::string getSpendTicketMasterId() const { return getGachaDetail()->getSpendTicketMasterId(); }

    // The pools that it draws from. Only a combination has a decided spot, which gives the last items of the draw.
    bool hasDecidedSpot() const { return combination && combination->hasDecidedSpot(); }
    std::string getNormalSpotGachaContentId() const;
    std::string getDecidedSpotGachaContentId() const;
    std::vector<int> getBagsAcquisitions() const;

private:
    std::shared_ptr<SimpleGacha> simple;
    std::shared_ptr<CombinationGacha> combination;
};

}
