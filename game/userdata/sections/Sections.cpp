/*
 * Turns one server answer into parallel tasks, one per section, and folds their outcomes into a
 * single result. An answer that names a ranking which can't be stored is turned away before a task
 * starts. The player's own section starts first; the others follow at once or, while the player's
 * id is unknown, after that section is done. The tasks of a run share the answer, the replaced
 * types and one failure flag, which is read after the last wait.
 */
#include "game/userdata/sections/Sections.h"

#include "engine/base/Log.h"
#include "engine/dispatch/Group.h"
#include "game/userdata/UserData.h"
#include "game/userdata/sections/RankingSections.h"
#include "game/userdata/sections/RowSections.h"
#include "game/userdata/sections/SpecialSections.h"

namespace korvan {

using namespace sections;

namespace {
struct SpecialSection {
    bool (*apply)(json_t* answer, const ReplacedTypes& replaced);
    const char* key;
    const char* secondKey = "";
};

constexpr SpecialSection USER_INFO{ applyUserInfo, "user_info" };

constexpr SpecialSection SPECIAL_SECTIONS[] = {
    { applyLeagues, "user_ranking_league", "next_league_list" },
    { applyRankings, "ranking" },
    { applyLoginBonuses, "login_bonus2", "monthly_ticket_login_bonus" },
    { applyScratch, "scratch", "scratch_lottery_count" },
    { applySignIn, "sign_in" },
    { applyMonthCard, "month_card_bonus" },
    { applyBikeShopItems, "bike_shop_item" },
};

// The sections of one answer at work.
class SectionRun {
public:
    SectionRun(json_t* answer, const ReplacedTypes& replaced)
        : answer(answer)
        , replaced(replaced)
    {
    }

    void start(const SpecialSection& section)
    {
        const bool isPresent = json_object_get(answer, section.key) || json_object_get(answer, section.secondKey);
        // When whole lists are replaced, an absent section means something too, as its old rows
        // may have to go. So every special section then runs and decides for itself.
        if (isPresent || !replaced.empty())
            group.async([this, &section] { report(section.key, section.apply(answer, replaced)); });
    }

    void start(const RowSection& section)
    {
        const bool replacesRows = replaced.contains(section.type);
        // An absent section of a replaced type runs with null entries, which empties the type. The
        // task keeps a reference to the section, so the table must outlive the run.
        if (json_t* entries = json_object_get(answer, section.key); entries || replacesRows)
            group.async([=, this, &section] { report(section.key, section.apply(entries, replacesRows)); });
    }

    void wait() { group.wait(); }
    bool hasFailed() const { return failed; }

private:
    void report(const char* key, bool isApplied)
    {
        if (isApplied)
            return;
        // For a special section this is the first key, so a fault in "next_league_list" is logged
        // as "user_ranking_league".
        engine::logWarning("The section \"{}\" is malformed or can't be stored", key);
        failed = true;
    }

    json_t* answer;
    const ReplacedTypes& replaced;
    // Atomic because several tasks may fail at the same time.
    std::atomic<bool> failed = false;
    engine::Group group;
};
}

SectionsResult applySections(const JsonPtr& answer, const ReplacedTypes& replacedTypes)
{
    if (!answer || !namesOnlyValidRankings(answer.get()))
        return SectionsResult::Refused;

    // Many rows are stored under the player's id, which a new device learns from this very answer.
    bool knowsPlayer = !UserData::getInstance()->getID().empty();
    SectionRun run(answer.get(), replacedTypes);
    run.start(USER_INFO);
    if (!knowsPlayer)
        run.wait();

    for (const RowSection& section : getRowSections())
        run.start(section);
    for (const SpecialSection& section : SPECIAL_SECTIONS)
        run.start(section);
    run.wait();
    return run.hasFailed() ? SectionsResult::PartlyApplied : SectionsResult::Applied;
}

}
