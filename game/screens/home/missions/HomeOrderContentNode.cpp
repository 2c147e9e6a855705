/*
 * Fills one list row from a HomeOrder, which is either a single mission or the complete order that
 * stands for its whole group. updateHomeOrderContentNode is the way in for each new order: it
 * stores the order, then lets showState, showPictures and updateRestTime bring the layout in line
 * with it. The same row can take another order later, so each of these sets both what to show and
 * what to hide. The picture helpers serve the asset list as well as the display, which keeps the
 * two in step.
 */
#include "game/screens/home/missions/HomeOrderContentNode.h"

#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

// Tags of the nodes in the OrderListTemplate layout, so a number here must change together with
// the layout.
enum Tag {
    RECEIVED_MARK = 1,
    REST_TIME = 2,
    REST_TIME_MARK = 4,
    UNIT = 5,
    RECEIVE_LABEL = 6,
    RECEIVE = 8,
    PROGRESS_LABEL = 9,
    PROGRESS = 11,
    PROGRESS_GROOVE = 12,
    AMOUNT = 13,
    REWARD = 15,
    DESCRIPTION = 16,
    TITLE = 18,
    GROUP_CARD = 20,
    MISSION_CARD = 21,
    GROUP_MARK = 22,
};
// The index is the category's enum value, so the order must follow HomeOrderGroupCategory.
constexpr int SELECT_SPRITES[] = { 24, 23, 25 }; // by category

constexpr char RESEARCHER_UNIT_MASTER_ID[] = "9983"; // speaks for a group that names nobody
constexpr char REST_TIME_TIMER[] = "restTime";

// These two give "" where there is nothing to show.
std::string getUnitPicture(const HomeOrder& order)
{
    std::string id = order.getIsCompleteOrder() ? order.getHomeOrderGroupMaster()->getUnitMasterId()
                                                : order.getHomeOrderMaster()->getUnitMasterId();
    // Only a complete order falls back to the researcher. A mission without a unit keeps its empty
    // id, and gets no picture if no unit is found for it.
    auto unit = UnitMaster::get(id.empty() && order.getIsCompleteOrder() ? RESEARCHER_UNIT_MASTER_ID : id);
    return unit ? unit->getFrameImagePath() : "";
}

std::string getRewardPicture(const std::shared_ptr<HomeOrderReward>& reward)
{
    // A missing reward takes the same way as NOTHING. The types that hold a list show its first
    // entry, so that list must not be empty.
    switch (reward ? reward->getType() : HomeOrderReward::NOTHING) {
    case HomeOrderReward::SC1: return Resources::getPath(Resources::Image::Sizuku112);
    case HomeOrderReward::SC2: return Resources::getPath(Resources::Image::Chip112);
    case HomeOrderReward::HC: return Resources::getPath(Resources::Image::Brenholt112);
    case HomeOrderReward::ARTIFACT: return reward->getArtifactMasters().front()->getFrameImagePath();
    case HomeOrderReward::BIKE_SKIN: return reward->getBikeSkinMasters().front()->getThumbImagePath();
    case HomeOrderReward::UNIT: return reward->getHomeOrderRewardUnits().front()->getUnitMaster()->getFrameImagePath();
    case HomeOrderReward::GACHA_TICKET:
        return reward->getHomeOrderRewardGachaTickets().front()->getGachaTicketMaster()->getImagePath();
    case HomeOrderReward::NOTHING: break;
    }
    return "";
}

}

Ref<HomeOrderContentNode> HomeOrderContentNode::create(const AssetToken& token, GainCallback onGainClicked)
{
    return engine::create<HomeOrderContentNode>(token, std::move(onGainClicked));
}

void HomeOrderContentNode::getRequiredAssets(AssetNames& files)
{
    ArtifactNode::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Layout::OrderListTemplate));
}

void HomeOrderContentNode::getRequiredContentAssets(AssetNames& files, const Order& order)
{
    // A complete order has no voice; only a single mission is asked for its HomeOrderMaster.
    std::string voice = order->getIsCompleteOrder() ? "" : order->getHomeOrderMaster()->getVoicePath();
    for (const std::string& file : { voice, getUnitPicture(*order), getRewardPicture(order->getHomeOrderReward()) }) {
        files.insert(file);
    }
}

bool HomeOrderContentNode::init(const AssetToken& granted, GainCallback onGainClicked)
{
    token = granted;
    layout = addLayout(*this, token, Resources::Layout::OrderListTemplate);

    layout->write(RECEIVE_LABEL, tableText("order_order_list_template.6"));
    // The order and the place are read at the time of the tap, so a row that has been given
    // another order reports the current one.
    layout->onTap(RECEIVE, [this, onGainClicked] { callIfSet(onGainClicked, order, touchLocation); });
    keepTouchLocation();
    return true;
}

void HomeOrderContentNode::keepTouchLocation()
{
    // Moves count too, so that the place is the finger's latest and not only where it went down.
    auto keep = [this](const Touch& touch) {
        touchLocation = touch.location;
        return true;
    };
    addListener({ .onBegan = keep, .onMoved = keep });
}

void HomeOrderContentNode::updateHomeOrderContentNode(Order newOrder)
{
    order = std::move(newOrder);
    layout->write(TITLE, order->getTitle());
    layout->write(DESCRIPTION, order->getDescription());
    layout->child(GROUP_CARD)->setVisible(order->getIsCompleteOrder());
    layout->child(MISSION_CARD)->setVisible(!order->getIsCompleteOrder());
    showState();
    showPictures();
    stopSelectAction();

    // The timer of the order before must go first, since the new one may have no time limit. The
    // text is set at once rather than a second later, and its visibility then decides whether a
    // timer is needed.
    unschedule(REST_TIME_TIMER);
    updateRestTime();
    if (layout->child(REST_TIME)->isVisible())
        schedule(REST_TIME_TIMER, 1, [this] { updateRestTime(); });
}

void HomeOrderContentNode::showState()
{
    HomeOrder::State state = order->getState();
    // The progress bar, the receive button and the stamp share the row: each belongs to one state,
    // and the others are hidden.
    layout->setChildrenVisible({ PROGRESS, PROGRESS_GROOVE, PROGRESS_LABEL }, state == HomeOrder::IN_PROGRESS);
    layout->setChildrenVisible({ RECEIVE, RECEIVE_LABEL }, state == HomeOrder::ACHIEVED);
    layout->child(RECEIVED_MARK)->setVisible(state == HomeOrder::RECEIVED);
    layout->child(GROUP_MARK)->setVisible(order->getIsCompleteOrder() && state != HomeOrder::RECEIVED);

    int target = order->getClearCount();
    // The float factor keeps the fraction: 3 of 8 gives 37.5. A target of 0 gives an empty bar
    // instead of a division by zero.
    layout->child<ProgressBarNode>(PROGRESS)->setValue(target > 0 ? 100.f * order->getCount() / target : 0);
    layout->write(PROGRESS_LABEL, tableText("common_number2", order->getCount(), target));
}

void HomeOrderContentNode::showPictures()
{
    fitPictureIn(layout->child(UNIT), token, getUnitPicture(*order));

    const auto& reward = order->getHomeOrderReward();
    // An artifact gets a full thumbnail node, so its case in getRewardPicture serves only the
    // asset list here.
    if (reward && reward->getType() == HomeOrderReward::ARTIFACT) {
        auto thumbnail = ArtifactNode::create(token);
        thumbnail->setArtifact(Artifact::create(reward->getArtifactMasters().front()->getId()));
        UIUtil::fixScaleToNode(layout->child(REWARD), thumbnail);
    } else {
        fitPictureIn(layout->child(REWARD), token, getRewardPicture(reward));
    }

    int amount = reward ? reward->getCount() : 0;
    layout->write(AMOUNT, amount >= 1 ? tableText("order_order_list_template.13", amount) : "");
}

void HomeOrderContentNode::updateRestTime()
{
    // Only the group's first schedule counts. A group without one has no rest time, and a received
    // row hides it even while the schedule runs.
    Schedule::Ids schedules = order->getHomeOrderGroupMaster()->getScheduleMasterIds();
    std::string rest = schedules.empty() ? "" : Schedule(schedules.front()).getLimitTime();
    layout->write(REST_TIME, rest);
    layout->setChildrenVisible(
        { REST_TIME, REST_TIME_MARK }, !rest.empty() && order->getState() != HomeOrder::RECEIVED);
}

void HomeOrderContentNode::startSelectAction()
{
    HomeOrderGroupCategory category = order->getHomeOrderGroupMaster()->getCategory();
    // UNKNOWN has no frame of its own and must not reach the lookup below.
    if (category == HomeOrderGroupCategory::UNKNOWN)
        return;
    Node* frame = layout->child(SELECT_SPRITES[static_cast<int>(category)]);
    frame->setVisible(true);
    UIUtil::runBlink(frame);
}

void HomeOrderContentNode::stopSelectAction()
{
    // All the frames are reset, not just the current category's, because the row may have held an
    // order of another category when its blink began. Full opacity undoes whatever the blink left
    // behind.
    for (int tag : SELECT_SPRITES) {
        Node* frame = layout->child(tag);
        UIUtil::stopBlink(frame);
        frame->setVisible(false);
        frame->setOpacity(255);
    }
}

}
