/*
 * Fetches the friends and supporters who lend units, and keeps them until they are too old. A
 * refresh requests INIT, and updateRentalUnit then steps through request, reading and READY, or
 * through retries to giving up. A caller that needs the lists waits behind a loading layer, and
 * waitRentalUnitData releases it once READY is entered. Both methods have to be called again and
 * again for any of this to move.
 */
#include "game/flow/RentalUnits.h"

#include "game/app/SceneBase.h"
#include "game/base/LazyJSON.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

namespace {

template <class Lender>
RentalUnits::List<Lender> readLenders(const JsonPtr& answer, std::string_view box)
{
    RentalUnits::List<Lender> lenders;
    for (json_t* entry : json::items(LazyJSON::getArrayByPath(answer.get(), box))) {
        json_t* row = LazyJSON::getObjectByPath(entry, "data");
        // Entries with another operation or without data are left out.
        if (row && LazyJSON::getStringByPath(entry, "operation") == "update")
            lenders.push_back(Lender::create(row));
    }
    return lenders;
}

template <class Lender>
RentalUnits::List<Lender> thoseWhoLend(RentalUnits::List<Lender> lenders, RentalUnitType type, bool haveHelped = false)
{
    const auto lastSupported = UserSettings::getAllLastSupportedList();
    // Works on its own copy, so the kept lists stay whole. By default those who helped lately are
    // removed; with haveHelped set, they are the ones that remain.
    std::erase_if(lenders, [&](const auto& lender) {
        const bool hasHelped = std::ranges::count(lastSupported, lender->getID()) > 0;
        return !lender->hasRentalUnitByType(type) || hasHelped != haveHelped;
    });
    return lenders;
}

}

RentalUnits::RentalUnits() = default;
RentalUnits::~RentalUnits() = default;

void RentalUnits::resetRentalUnitMap()
{
    // The waiter is dropped without a call. With request cleared below, an answer still on its way
    // no longer matches and changes nothing.
    endWait();
    state = {};
    request = nullptr;
    friends.clear();
    supporters.clear();
    retryCount = 0;
    needsRefresh = false;
}

bool RentalUnits::initRentalUnitMap()
{
    if (Time::now() > loadedAt + FRESH_SECONDS)
        needsRefresh = true;
    if (state.lastEntered() != State::NONE_INIT && !needsRefresh)
        return false;

    refreshRentalUnitMap();
    return true;
}

void RentalUnits::refreshRentalUnitMap()
{
    // Asking for INIT again would overwrite the outcome of an answer that has just come, and nothing would follow.
    if (state.lastEntered() != State::INIT)
        state.request(State::INIT);
}

bool RentalUnits::isFetchingRentalUnits() const
{
    // A state requested but not yet entered counts as fetching, which covers the steps between an
    // answer and READY. After giving up the two are equal, so the next caller starts a new fetch.
    return state.requested() != state.lastEntered() || state.lastEntered() == State::INIT;
}

void RentalUnits::checkRentalUnitData(Callback onReady, Callback onGivenUp)
{
    // One caller waits at a time, and the cover is the sign of it.
    if (cover)
        return;
    if (state.lastEntered() == State::READY)
        return callIfSet(onReady);

    if (!isFetchingRentalUnits())
        refreshRentalUnitMap();
    waiter = { std::move(onReady), std::move(onGivenUp) };
    cover = LoadingLayer::create();
    cover->show();
}

RentalUnits::List<Friend> RentalUnits::getFriendList(RentalUnitType type) const
{
    return thoseWhoLend(friends, type);
}

RentalUnits::List<Supporter> RentalUnits::getSupporterList(RentalUnitType type) const
{
    return thoseWhoLend(supporters, type);
}

void RentalUnits::dropSupporter(const std::string& id)
{
    std::erase_if(supporters, [&](const auto& supporter) { return supporter->getID() == id; });
}

RentalUnits::List<Friend> RentalUnits::getRestingFriendList(RentalUnitType type) const
{
    return thoseWhoLend(friends, type, true);
}

void RentalUnits::updateRentalUnit()
{
    // With no newly entered state this falls back to NONE_INIT and does nothing, so each state
    // acts once.
    switch (state.enter().value_or(State::NONE_INIT)) {
    case State::NONE_INIT: return;
    case State::INIT: return requestRentalFrame();
    case State::INIT_SUCCESS: return readLists();
    case State::INIT_FAILURE: return retryOrGiveUp();
    case State::READY: return becomeReady();
    }
}

void RentalUnits::waitRentalUnitData()
{
    // endWait clears the waiter before its callback runs, so the callback may itself start a new
    // wait.
    if (cover && state.lastEntered() == State::READY)
        callIfSet(endWait().onReady);
}

void RentalUnits::requestRentalFrame()
{
    auto movingTo = [this](State next) {
        return [this, next](GameServerRequest& ended) {
            // Only the latest request may move the state; the answer to one that was since
            // replaced or reset is ignored.
            if (&ended == request.get())
                state.request(next);
        };
    };
    request = std::make_shared<GameServerRequest>("supporter/rental_frame");
    request->addParam("element", "");
    HttpClient::getInstance()->send(request, movingTo(State::INIT_SUCCESS), movingTo(State::INIT_FAILURE));
}

void RentalUnits::readLists()
{
    friends = readLenders<Friend>(request->getResponse(), "elemental_friend_box");
    supporters = readLenders<Supporter>(request->getResponse(), "elemental_supporter_box");
    state.request(State::READY);
}

void RentalUnits::retryOrGiveUp()
{
    // The limit counts repeats and not requests: a limit of 2 would allow three requests before
    // giving up.
    if (retryCount < RETRY_LIMIT) {
        ++retryCount;
        return state.request(State::INIT);
    }
    // A ride would go on beneath the notice. Whoever needs the lists after it has them fetched anew.
    const SceneBase* scene = SceneBase::getRunning();
    // This must be worked out before endWait below, which clears the cover. Someone waiting is
    // always told; otherwise the running scene's flag can hold the notice back.
    const bool isDueNow = cover || !scene || !scene->getSkipReboot();
    const auto report = [onGivenUp = endWait().onGivenUp](bool) { callIfSet(onGivenUp); };
    if (isDueNow)
        request->handleErrors(report);
}

void RentalUnits::becomeReady()
{
    // Freshness counts from here, when the lists have been read, and not from the sending of the
    // request.
    loadedAt = Time::now();
    retryCount = 0;
    needsRefresh = false;
}

// Takes cover and waiter away together, since a cover without a waiter would block the screen for
// nobody. The caller decides which callback to run, if any.
RentalUnits::Waiter RentalUnits::endWait()
{
    if (auto shown = std::exchange(cover, nullptr))
        shown->dismiss();
    return std::exchange(waiter, {});
}

}
