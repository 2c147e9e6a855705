/*
 * Collects who can lend a unit for a slot. compose() fills the list by rank up to a limit.
 * listSupporters() returns that, and only if it is empty ends the friends' rest and composes once
 * more. hasLenders() asks the same of the slots but leaves every rest as it is.
 */
#include "game/screens/quest/lenders/listSupporters.h"

#include "game/flow/SceneManager.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/row/Relations.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/StrongSupporter.h"
#include "game/userdata/friends/rentalSlots.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>
#include <random>

namespace korvan {

namespace {

using Supporters = std::vector<std::shared_ptr<QuestSupporter>>;

constexpr size_t LEAST_ROWS = 50;

void add(Supporters& list, const auto& lenders, size_t room)
{
    for (const auto& lender : lenders | std::views::take(room))
        list.push_back(std::make_shared<QuestSupporter>(lender));
}

void addStrongSupporter(Supporters& list, const QuestMaster& quest)
{
    // A quest without a book, or with one in any other state, gets no helper.
    const auto book = QuestBook::get(quest.getID());
    if (!book || book->getStatus() != QuestBook::STATUS_PLAYED)
        return;
    if (const auto strong = getNamed<StrongSupporter>(quest.getStrongSupporterMasterId()))
        list.push_back(std::make_shared<QuestSupporter>(strong));
}

Supporters compose(const QuestMaster& quest, RentalUnitType slot)
{
    const auto* player = UserData::getInstance();
    const auto* lenders = SceneManager::getInstance();
    // With a friend box of 30 the limit is 50: a helper and 30 friends leave room for 19
    // strangers, or fewer if the player's own maximum is lower. The list never outgrows the limit,
    // so the subtractions below can't wrap round.
    const size_t limit = std::max<size_t>(LEAST_ROWS, player->getMaxFriendBoxSize());

    Supporters list;
    addStrongSupporter(list, quest);
    add(list, lenders->getFriendList(slot), limit - list.size());

    auto strangers = lenders->getSupporterList(slot);
    // Shuffled before the cut, so that chance and not the server's order decides who gets in. It
    // is a copy; the stored list keeps its order.
    std::ranges::shuffle(strangers, std::mt19937(std::random_device()()));
    add(list, strangers, std::min<size_t>(limit - list.size(), player->getMaxSupporterSize()));
    return list;
}

bool hasRestingHelp(RentalUnitType slot)
{
    return std::ranges::any_of(SceneManager::getInstance()->getRestingFriendList(slot),
        [](const auto& each) { return each->isAvailableAsSupporter() != FriendStatus::UNAVAILABLE; });
}

}

Supporters listSupporters(const QuestMaster& quest, RentalUnitType slot)
{
    Supporters list = compose(quest, slot);
    if (!list.empty() || !hasRestingHelp(slot) || !UserData::getInstance()->isSupporterAndSpecialQuestUnlocked())
        return list;

    std::vector<std::string> ids;
    std::ranges::transform(
        SceneManager::getInstance()->getRestingFriendList(slot), std::back_inserter(ids), &Friend::getID);
    // Has to come before the second compose(), which can find these friends only once their rest
    // is over.
    UserSettings::removeLastSupportedAt(ids);
    return compose(quest, slot);
}

bool hasLenders(const QuestMaster& quest)
{
    // Resting friends count as lenders too, since listSupporters() can end their rest.
    return std::ranges::any_of(
        RENTAL_SLOTS, [&](RentalUnitType slot) { return hasRestingHelp(slot) || !compose(quest, slot).empty(); });
}

}
