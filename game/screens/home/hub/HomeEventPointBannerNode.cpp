/*
 * Keeps the home screen's event banner in step with the running campaign. updateSec is meant to be
 * called again and again: it looks the campaign up afresh, and either refreshes the texts or, if a
 * campaign shown before is gone, announces its end. runningCampaign is the memory between calls;
 * it also decides whether a tap counts and whether the banner stays after the announcement. The
 * picture is loaded separately and may arrive later than the texts.
 */
#include "game/screens/home/hub/HomeEventPointBannerNode.h"

#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "engine/text/Label.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/events/EventPointRewardListDialog.h"
#include "game/screens/home/hub/board/Board.h"
#include "game/ui/ZOrder.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/swallowTouches.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/describeTimeLeft.h"

namespace korvan {

using engine::Label;

namespace {

enum Tag { COMPLETE_ICON = 1, TIME_LEFT = 2, TIME_FRAME = 3, POINTS_LEFT = 4, BUTTON = 8 };

constexpr int PICTURE_IN_BUTTON = 1;
constexpr engine::Point PICTURE_OFFSET{ 0, 15 };
constexpr float END_MESSAGE_SECONDS = 1.2f;

// 0 when no reward is left.
int getPointsToNextReward(const EventPointStanding& standing)
{
    // The rewards may come in any order. With 120 points and rewards at 300, 100 and 150, the gaps
    // are 180, -20 and 30, so the result is 30. A reward reached exactly has a gap of 0 and is
    // passed over.
    int nearest = 0;
    for (int reward : standing.rewardPoints)
        if (const int lacking = reward - standing.totalPoint; lacking > 0 && (nearest == 0 || lacking < nearest))
            nearest = lacking;
    return nearest;
}

}

void HomeEventPointBannerNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Layout::HomePointBanner));
    LineMessageNode::getRequiredAssets(files);
    // A campaign that starts later is not in this list; showPicture fetches its picture by itself.
    if (const auto standing = EventPointStanding::find())
        files.insert({ standing->homeImagePath });
}

bool HomeEventPointBannerNode::init(const AssetToken& homeToken)
{
    token = homeToken;
    root = loadLayout(token, Resources::Layout::HomePointBanner);
    root->onTap(BUTTON, whileAlive(this, [this] { onClicked(); }));
    // Stays hidden until updateSec finds a campaign.
    root->setVisible(false);
    addChild(root);
    return true;
}

void HomeEventPointBannerNode::onEnterTransitionDidFinish()
{
    Node::onEnterTransitionDidFinish();
    updateSec();
}

void HomeEventPointBannerNode::updateSec()
{
    if (auto standing = EventPointStanding::find()) {
        runningCampaign = standing->name;
        // Emptying runningCampaign in the same step makes the announcement come once. If no
        // campaign was seen before, nothing is said.
        show(*standing);
    } else if (auto ended = std::exchange(runningCampaign, std::nullopt)) {
        announceEnd(*ended);
    }
}

std::string HomeEventPointBannerNode::getTimeString(long seconds)
{
    return describeTimeLeft(seconds);
}

void HomeEventPointBannerNode::show(const EventPointStanding& standing)
{
    const long secondsLeft = standing.closeAt - Time::now();
    const std::string points = standing.isAccomplished
        ? tableText("common_event_point_accomplished")
        : std::to_string(getPointsToNextReward(standing)) + tableText("common_event_point_value");
    root->setVisible(true);
    root->child(COMPLETE_ICON)->setVisible(standing.isAccomplished);
    // From the closing time on, the frame and the text are both cleared, even while the campaign
    // itself can still be found.
    root->child(TIME_FRAME)->setVisible(secondsLeft > 0);
    root->write(TIME_LEFT, secondsLeft > 0 ? getTimeString(secondsLeft) : "");
    root->write(POINTS_LEFT, points);
    // This runs on every update, so an unchanged picture must not be loaded again.
    if (!standing.homeImagePath.empty() && standing.homeImagePath != pictureName)
        showPicture(standing.homeImagePath);
}

void HomeEventPointBannerNode::showPicture(const std::string& name)
{
    pictureName = name;
    AssetFileUtils::prepareAssets({ name }, whileAlive(this, [this, name](const AssetToken& granted) {
        auto picture = engine::Sprite::create();
        // Loading takes time, and another campaign's picture may have been asked for meanwhile;
        // the late one is then dropped. The namespace is spelled out because the member function
        // of the same name would hide the free one.
        if (name != pictureName || !korvan::showPicture(picture, granted, name))
            return;
        pictureToken = granted;

        Button* button = root->child<Button>(BUTTON);
        // Hides the button's own look and any earlier picture. It must happen before the new
        // picture is added, or that would turn transparent as well.
        for (auto& background : button->getChildren())
            background->setOpacity(0);
        picture->setPosition(button->getContentSize().center() + PICTURE_OFFSET);
        button->removeChildByTag(PICTURE_IN_BUTTON);
        button->addChild(picture, 0, PICTURE_IN_BUTTON);
    }));
}

void HomeEventPointBannerNode::announceEnd(const std::string& campaignName)
{
    EventPointRewardListDialog::dismissShown();
    // Covers the whole scene while the message is up, so that no button under it can be pressed.
    auto blocker = engine::Layer::create();
    swallowTouches(blocker);
    engine::runningScene()->addChild(blocker, ZOrder::TOP);

    // Both are held weakly, because the scene may be left before the message ends. They are
    // checked separately: the cover has to go even if the banner no longer exists.
    auto finish = [banner = weak(this), cover = weak(blocker)] {
        if (auto blocking = cover.lock())
            blocking->removeFromParent();
        // Another campaign may have begun during the message. updateSec has then set
        // runningCampaign again, and the banner has to stay.
        if (auto shown = banner.lock())
            shown->root->setVisible(shown->runningCampaign.has_value());
    };
    LineMessageNode::playEach(token, engine::runningScene(), nullptr,
        { tableText("common_event_point_end", campaignName) }, finish, END_MESSAGE_SECONDS);
}

void HomeEventPointBannerNode::onClicked()
{
    // Without a filter, every tap on a running campaign counts.
    if (!runningCampaign || (tapFilter && !tapFilter()))
        return;
    Button* button = root->child<Button>(BUTTON);
    // The button rests until the reward list calls back, so that repeated taps do not open it
    // twice.
    button->setResting(true);
    MenuSound::play(MenuSound::DECIDE01);
    EventPointRewardListDialog::open(whileAlive(button, [button] { button->setResting(false); }));
}

}
