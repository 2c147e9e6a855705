/*
 * Wraps a friend, a stranger or a strong supporter so that callers can treat them alike. The
 * getters for name, level and units go through lender(), which picks the source that is set. The
 * chosen slot is kept here and not in the source, and it is saved along with it. Once a run has
 * started, setUsed() records the use according to the kind of source.
 */
#include "game/userdata/quests/QuestSupporter.h"

#include "game/Openers.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/row/JsonFields.h"
#include "game/master/row/Relations.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/friends/StrongSupporter.h"
#include "game/userdata/friends/Supporter.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

QuestSupporter::QuestSupporter(std::shared_ptr<Friend> source)
    : asFriend(std::move(source))
{
}

QuestSupporter::QuestSupporter(std::shared_ptr<Supporter> source)
    : supporter(std::move(source))
{
}

QuestSupporter::QuestSupporter(std::shared_ptr<StrongSupporter> source)
    : strongSupporter(std::move(source))
{
}

QuestSupporter::QuestSupporter(json_t* saved)
{
    // An absent friend or supporter was written as null, so only objects are read back. The strong
    // supporter is looked up by id, and thus has the tables' present data and not that of the time
    // of saving.
    const JsonFields fields(saved);
    if (json_is_object(fields.value("friend")))
        asFriend = Friend::create(fields.value("friend"));
    if (json_is_object(fields.value("supporter")))
        supporter = Supporter::create(fields.value("supporter"));
    strongSupporter = getNamed<StrongSupporter>(fields.text("strong_suporter_id"));
    currentType = static_cast<RentalUnitType>(fields.integer("current_rental_unit_type"));
}

JsonPtr QuestSupporter::toJson() const
{
    // The keys must match those that the loading constructor reads, including the spelling of
    // "strong_suporter_id". The slot is stored as a number, so renumbering RentalUnitType would
    // change what older saves mean.
    return json::object({
        { "supporter", supporter ? supporter->toJson() : nullptr },
        { "friend", asFriend ? asFriend->toJson() : nullptr },
        { "strong_suporter_id", strongSupporter ? strongSupporter->getId() : "" },
        { "current_rental_unit_type", static_cast<int>(currentType) },
    });
}

std::shared_ptr<Unit2> QuestSupporter::createDefaultUnit(const QuestMaster& quest)
{
    if (quest.getDefaultSupporterUnitId().empty())
        return nullptr;
    return std::make_shared<Unit2>(quest.getDefaultSupporterUnitId(), quest.getDefaultSupporterUnitLevel(),
        quest.getDefaultSupporterUnitSkillLevel(), quest.getDefaultSupporterUnitLimitBreakRank());
}

const UnitLender& QuestSupporter::lender() const
{
    // Stands in when no source is set, so the getters need no null checks. It is static because a
    // reference to it is returned.
    static const Supporter NOBODY(nullptr);
    // A friend goes before a strong supporter, and that one before a stranger.
    if (asFriend)
        return *asFriend;
    if (strongSupporter)
        return *strongSupporter;
    return supporter ? *supporter : NOBODY;
}

std::string QuestSupporter::getID() const
{
    return lender().getID();
}

std::string QuestSupporter::getName() const
{
    return lender().getName();
}

int QuestSupporter::getLevel() const
{
    return lender().getLevel();
}

long QuestSupporter::getLastAccessedAt() const
{
    return lender().getLastAccessedAt();
}

std::shared_ptr<Unit2> QuestSupporter::getLeaderUnit() const
{
    return lender().getLeaderUnit();
}

bool QuestSupporter::isFavorite() const
{
    return asFriend && asFriend->getFavorite();
}

std::shared_ptr<Unit2> QuestSupporter::getRentalUnit(RentalUnitType type) const
{
    return lender().getRentalUnit(type);
}

bool QuestSupporter::isSetRentalUnitAtLeasetOne() const
{
    // Looks at the slots listed in RENTAL_SLOTS, whichever one is currently chosen.
    return std::ranges::any_of(RENTAL_SLOTS, [this](RentalUnitType slot) { return getRentalUnit(slot) != nullptr; });
}

void QuestSupporter::setUsed() const
{
    // A friend's row stays, and just the time of use is noted. A stranger's row is deleted and the
    // openers are told to drop them too. For a strong supporter nothing is recorded.
    if (asFriend) {
        UserSettings::setLastSupportedAt(getID(), Time::now());
    } else if (supporter) {
        UserData::getInstance()->deleteByIdentifier(UserData::TYPE_SUPPORTER, getID());
        openers::dropRentalSupporter(getID());
    }
}

}
