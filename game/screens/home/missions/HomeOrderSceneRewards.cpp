/*
 * Collects mission rewards. A press becomes one request, its answer becomes a run of text lines,
 * and when these have been shown the lists are read again and a finished group makes way for the
 * next one. isGainProcess goes up before the request is sent and comes down after the last line or
 * on failure, so requests can't overlap. Success and failure both end in readAgain, which brings
 * the screen in line with the player's records.
 */
#include "game/Openers.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/home/missions/HomeOrderLayer.h"
#include "game/screens/home/missions/HomeOrderScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/orders/HomeOrderGroup.h"

#include <algorithm>

namespace korvan {

using namespace engine;
using enum HomeOrderRewardRequestType;

namespace {

constexpr float LINE_STAY_SECONDS = 0.6f;

std::shared_ptr<GameServerRequest> makeRequest(
    HomeOrderRewardRequestType type, const std::string& groupId, const std::vector<std::string>& orderIds)
{
    // REWARD and REWARD_ALL share an endpoint and differ only in how many mission ids they carry.
    // REWARD_COMPLETE names the group alone.
    auto request = std::make_shared<GameServerRequest>(
        type == REWARD_COMPLETE ? "home_order/reward_complete" : "home_order/reward");
    request->addParam("home_order_group_master_id", groupId);
    if (type != REWARD_COMPLETE)
        request->addParam("home_order_master_ids", orderIds);
    return request;
}

Ref<CommonDialog> showNoticeAbout(const AssetToken& token, const char* textKey, HomeOrderGroupCategory category)
{
    // The dialog is already on the screen when it is returned, so that callers can hang their own
    // follow-up on it.
    auto dialog = CommonDialog::createNotice(token, tableText(textKey, HomeOrder::categoryToString(category)));
    dialog->show();
    return dialog;
}

}

void HomeOrderScene::onGainClicked(const Order& order)
{
    if (order->getIsCompleteOrder())
        sendHomeOrderRewardRequest(REWARD_COMPLETE, order->getGroupId(), {});
    else
        sendHomeOrderRewardRequest(REWARD, order->getGroupId(), { order->getOrderId() });
}

// The group's own reward waits for another press while any mission's does.
void HomeOrderScene::onGainAllRewardsPressed()
{
    // With two missions achieved, the first press sends REWARD_ALL with both ids. When they are
    // collected and something achieved is still listed, the ids come out empty and the next press
    // sends REWARD_COMPLETE. With nothing achieved, no request goes out.
    Ids orderIds;
    for (const Order& order : getCurrentLayer()->getItemList()) {
        if (order->getState() == HomeOrder::ACHIEVED && !order->getIsCompleteOrder())
            orderIds.push_back(order->getOrderId());
    }
    if (getCurrentLayer()->countAchieved() >= 1) {
        sendHomeOrderRewardRequest(
            orderIds.empty() ? REWARD_COMPLETE : REWARD_ALL, getCurrentLayer()->getHomeOrderGroupMasterId(), orderIds);
    }
}

bool HomeOrderScene::validateParameter(RequestType type, const std::string& groupId, const Ids& orderIds)
{
    auto group = HomeOrderGroup::get(groupId);
    // The number of ids has to fit the type: exactly one for REWARD, none for REWARD_COMPLETE, at
    // least one for REWARD_ALL.
    bool isRightCount = (type == REWARD && orderIds.size() == 1) || (type == REWARD_COMPLETE && orderIds.empty())
        || (type == REWARD_ALL && !orderIds.empty());
    if (!isRightCount || !group || group->getState() == HomeOrderGroup::FINISHED)
        return false;

    // One mission that is missing or not in the ACHIEVED state refuses the whole request. For
    // REWARD_COMPLETE the list is empty and all_of is true, so the group's state alone decides.
    return std::ranges::all_of(orderIds, [&](const std::string& orderId) {
        auto order = HomeOrder::get(groupId, orderId);
        return order && order->getState() == HomeOrder::ACHIEVED;
    });
}

void HomeOrderScene::sendHomeOrderRewardRequest(RequestType type, const std::string& groupId, const Ids& orderIds)
{
    if (isGainProcess)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // Checked before the parameters, so that a press on rows of a past window gets an explanation
    // and not just silence. A group without a record skips this and is refused by
    // validateParameter.
    if (auto group = HomeOrderGroup::get(groupId); group && !group->isInSameWindowAs(openedAt))
        return showTimeOutDialog();
    if (!validateParameter(type, groupId, orderIds))
        return;

    isGainProcess = true;
    // Both amounts are copied before sending, because the reward messages are worked out from what
    // the player held before the answer.
    const int sc1Held = static_cast<int>(UserData::getInstance()->getSC());
    const int sc2Held = static_cast<int>(UserData::getInstance()->getSC2());
    const auto onSuccess = [=, this](GameServerRequest& answered) { onSuccessCallback(answered, sc1Held, sc2Held); };
    // The success callback is dropped if the scene has gone, but the failure handler still has to
    // report its errors then. So it holds only a weak reference and locks it anew at each step,
    // since the scene may close before handleErrors calls back.
    LoadingLayer::send(makeRequest(type, groupId, orderIds), whileAlive(this, onSuccess),
        [scene = weak(this)](GameServerRequest& failed) {
            if (auto open = scene.lock())
                open->isGainProcess = false;
            failed.handleErrors([scene](bool) {
                if (auto open = scene.lock())
                    open->readAgain();
            });
        });
}

void HomeOrderScene::showTimeOutDialog()
{
    isGainProcess = true; // for good: the screen is left
    // The callback captures nothing of the scene, so it doesn't depend on the scene still being
    // there.
    showNoticeAbout(token, "order_time_out_category", currentCategory)->setDismissedCallback([] {
        openers::returnToHome();
    });
}

void HomeOrderScene::onSuccessCallback(GameServerRequest& request, int sc1Held, int sc2Held)
{
    // Touches stay off while the lines play. refreshAfterRewards turns them on again, so each path
    // from here has to reach it.
    setListenersPausedInSubtree(true);
    HomeOrderReward::List<HomeOrderReward> rewards;
    for (json_t* entry : json::items(json_object_get(request.getResponse().get(), "home_order_reward")))
        rewards.push_back(HomeOrderReward::create(json_object_get(entry, "data")));

    std::vector<std::string> lines = HomeOrderReward::generateRewardMessageList(rewards, sc1Held, sc2Held);
    // Empty messages would otherwise take a turn of their own as blank lines.
    std::erase(lines, "");
    showRewardLineMessage(lines);
}

void HomeOrderScene::showRewardLineMessage(const std::vector<std::string>& lines)
{
    LineMessageNode::playEach(
        token, this, nullptr, lines, [this] { refreshAfterRewards(); }, LINE_STAY_SECONDS,
        [this] { playEffect(token, Resources::Sound::Success01); });
}

void HomeOrderScene::refreshAfterRewards()
{
    setListenersPausedInSubtree(false);
    // Cleared before the lists are read, so the screen is ready for another request when readAgain
    // brings up the next state.
    isGainProcess = false;
    readAgain();
}

void HomeOrderScene::readAgain()
{
    // All categories are read again, not just the visible one. The gain buttons and the check for
    // a finished page come after it, since they depend on the fresh rows.
    for (HomeOrderLayer* layer : layers)
        layer->scrollRefresh();
    showWhatCanBeGained();
    turnFinishedPage();
}

// Also one whose last reward was taken while its answer got lost, or on another page.
void HomeOrderScene::turnFinishedPage()
{
    const std::string& groupId = getCurrentLayer()->getHomeOrderGroupMasterId();
    if (auto group = HomeOrderGroup::get(groupId); group && group->getState() == HomeOrderGroup::FINISHED)
        showCompletedDialog(groupId);
}

void HomeOrderScene::showCompletedDialog(const std::string& groupId)
{
    auto completed = HomeOrderGroupMaster::get(groupId);
    std::string nextId = completed ? completed->getNextHomeOrderGroupMasterId() : "";
    // The group's own successor comes first. If it has no record or isn't under way, the first
    // group of the category takes its place, and if there is none either, the id is empty and the
    // text says that all are completed.
    if (auto next = HomeOrderGroup::get(nextId); !next || !next->isUnderWay())
        nextId = getFirstHomeOrderGroupMasterId(currentCategory);

    const char* textKey =
        nextId.empty() ? "order_completed_all_order_group_category" : "order_completed_order_group_category";
    showNoticeAbout(token, textKey, currentCategory)->setWillDismissCallback(whileAlive(this, [this, nextId] {
        listGroup(nextId);
    }));
}

void HomeOrderScene::listGroup(const std::string& groupId)
{
    // The layer is fixed now, so a tab switched during the download can't send this group to
    // another category's list. The new token has to replace the old one first, because the steps
    // after it use the files that it grants.
    auto onPrepared = [this, groupId, layer = getCurrentLayer()](const AssetToken& newToken) {
        token = newToken;
        layer->updateScrollLayer(token, groupId);
        showWhatCanBeGained();
        setBackgroundImage();
        presentSelection(false);
        say();
    };
    AssetFileUtils::prepareAssets(getAllAssets(), whileAlive(this, onPrepared));
}

}
