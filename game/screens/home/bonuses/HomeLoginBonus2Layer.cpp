/*
 * Plays the login bonus animation with the campaign's own pictures laid over it, for either the
 * daily bonus or the monthly ticket. After show has built everything, the animation's timeline
 * leads: its events bring in the title and caption, then allow a tap, and the tap starts the exit
 * scene. The event at the end of that scene empties the record's campaign id, saves it, and
 * dismisses the layer. The type has to be set before show, since it decides the record, the
 * animation file and whether there is a title.
 */
#include "game/screens/home/bonuses/HomeLoginBonus2Layer.h"

#include "engine/actions/Actions.h"
#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/bonuses/LoginBonusCampaign2Master.h"
#include "game/master/bonuses/LoginBonusCycle2Master.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/animation/QAVBindSprite.h"
#include "game/ui/removeAndForget.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bonuses/LoginBonus2.h"

#include <algorithm>

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

using Image = Resources::Image;
using Sound = Resources::Sound;

constexpr char FONT[] = "fonts/UI.fnt";

// The strip. Its eighth entry has no place, and only keeps the last arrow in sight.
constexpr int YESTERDAY = 0;
constexpr int TODAY = 1;
constexpr int FIRST_COMING_DAY = 2;
constexpr int ITEM_COUNT = 7;
// One more entry than there are items, so that addItems can tell whether the strip goes on beyond
// its last picture.
constexpr int ENTRY_COUNT = ITEM_COUNT + 1;
constexpr int SHADOW_COUNT = 4;
constexpr int WHITE_COUNT = 3;
constexpr int FIRST_LABEL_TAG = 100;
constexpr int FIRST_ITEM_TAG = 200;
constexpr float LABEL_SCALE = 0.5f;

constexpr Point TITLE_POSITION{ 661.431f, 431 };
constexpr float TITLE_SLIDE_DISTANCE = 108;
constexpr float TITLE_SLIDE_SECONDS = 0.5f;
constexpr float TITLE_FADE_OUT_SECONDS = 0.25f;
constexpr Point CAPTION_POSITION{ 398.67087f, 321 };
constexpr Point TICKET_CAPTION_POSITION{ 498.67087f, 311 };
constexpr float CAPTION_SCALE = 14.f / 19;

std::string localPath(const AssetToken& token, const std::string& name)
{
    return autoasset::AutoAsset::getInstance()->getAssetPath(token, name);
}

// Shifts x alone; the offset makes up for the extra width of very wide screens.
Point centred(Point inDesignArea)
{
    return { inDesignArea.x + ScreenResolution::getOffsetXForSuperWideScreen(), inDesignArea.y };
}

}

bool HomeLoginBonus2Layer::init(const AssetToken& granted)
{
    token = granted;
    return true;
}

void HomeLoginBonus2Layer::getRequiredAssets(AssetNames& files)
{
    files.insert(
        { FONT, Resources::getPath(Resources::QAV::LoginBonus), Resources::getPath(Resources::QAV::LoginBonusPremium),
            Resources::getPath(Sound::EnvelopeSlide), Resources::getPath(Sound::Success03) });
    for (Image image : { Image::Loginbonus6, Image::Brenholt112, Image::Sizuku112, Image::Chip112, Image::Questkey112,
             Image::TrunkCopper112 })
        files.insert(Resources::getPath(image));
    getLoginBonusImages(files);
}

void HomeLoginBonus2Layer::getLoginBonusImages(AssetNames& files)
{
    getLoginBonusImages(files, UserData::getInstance()->getLoginBonus2());
    getLoginBonusImages(files, UserData::getInstance()->getMonthlyTicketLoginBonus());
}

void HomeLoginBonus2Layer::getLoginBonusImages(AssetNames& files, const std::shared_ptr<LoginBonus2>& record)
{
    auto campaign = record ? Campaign::get(record->getLoginBonusCampaignId()) : nullptr;
    // A bonus that is not there, or whose campaign is unknown, adds no files.
    if (!campaign)
        return;

    files.insert(campaign->getTitleImagePath());
    for (const std::string& id : LoginBonusCycle2Master::get(campaign->getCycleID())->getRewardIds())
        files.insert(Reward::get(id)->getImagePath());
}

void HomeLoginBonus2Layer::show()
{
    UserData* player = UserData::getInstance();
    // The record of the chosen type has to exist, as it is used at once without a check. It is
    // kept for getRewardList and finish.
    record = type == MONTHLY_TICKET ? player->getMonthlyTicketLoginBonus() : player->getLoginBonus2();
    auto campaign = Campaign::get(record->getLoginBonusCampaignId());
    // This way out does not pass through finish, so the record is left as it was. The dismiss
    // callback still runs, so a caller that waits for it can go on.
    if (!campaign || !prepareQav(*campaign))
        return dismiss();

    setContentSize({ ScreenResolution::WIDE_SCREEN_WIDTH, ScreenResolution::WIDE_SCREEN_HEIGHT });
    setAnchorPoint({ 0, 0.5f });
    playScene("play");
}

void HomeLoginBonus2Layer::dismiss()
{
    // The parent may hold the last reference, and the callback may itself remove the layer.
    // Without this one the object could be destroyed while the function is still running.
    Ref<Node> keptAlive = this;
    callIfSet(dismissCallback);
    removeFromParent();
}

std::string HomeLoginBonus2Layer::generateText(const Campaign& campaign, const Reward& reward)
{
    if (campaign.getText().empty())
        return tableText("loginbonus_reward_text", reward.getText());
    return tableText("loginbonus_reward_text_with_campaign_text", reward.getText(), campaign.getText());
}

HomeLoginBonus2Layer::Rewards HomeLoginBonus2Layer::getRewardList(const Campaign& campaign) const
{
    // The login day counts from 1 and the reward index from 0; a count of 0 is taken as day 1. On
    // day 5 with 3 days to come, today is 4, the call starts at index 3, which is yesterday, and
    // asks for 2 + 3 = 5 entries. On day 1 it starts at -1, a yesterday that does not exist.
    const int today = std::max(record->getLoginDayCount(), 1) - 1;
    // At most 8 - 2 = 6 coming days fit into the strip, counting the eighth entry.
    const int comingDays = std::clamp(record->getRestLoginBonusCount(), 0, ENTRY_COUNT - FIRST_COMING_DAY);
    return campaign.getRewardList(today - TODAY, FIRST_COMING_DAY + comingDays);
}

// False when there is no reward to show, or no animation to show it with.
bool HomeLoginBonus2Layer::prepareQav(const Campaign& campaign)
{
    const Rewards rewards = getRewardList(campaign);
    const bool isTicket = type == MONTHLY_TICKET;
    const auto file = isTicket ? Resources::QAV::LoginBonusPremium : Resources::QAV::LoginBonus;
    // The list must reach at least to TODAY, but the entry there may be null. In that case no
    // animation is created.
    auto node = rewards[TODAY] ? QAVNode::create(localPath(token, Resources::getPath(file))) : nullptr;
    if (!node)
        return false;

    animation = add(node);
    animation->setPosition(centred({ 0, visibleSize().height }));
    animation->getAnimation().Exec(0);

    addShadow(*rewards[TODAY]);
    addWhite(*rewards[TODAY]);
    addItems(rewards);
    // The ticket leaves title null, which slideTitleIn and leave check for.
    if (!isTicket)
        addTitle(campaign);

    caption = add(makeLabel(generateText(campaign, *rewards[TODAY]), CAPTION_SCALE, { 0, 0.5f }));
    caption->setPosition(centred(isTicket ? TICKET_CAPTION_POSITION : CAPTION_POSITION));
    // Hidden until the itemFlash event, so that the text does not give the reward away early.
    caption->setVisible(false);

    // The handlers have to be in place before show starts the scene, or its first events could be
    // missed.
    handleEvents();
    return true;
}

// Lays the reward's picture over the named movie of the animation. It starts transparent and
// nothing in this class raises its opacity again, so its appearance is left to the movie it is
// bound to. The animation must therefore be set before this is called.
QAVBindSprite* HomeLoginBonus2Layer::addFollower(const Reward& reward, const std::string& movie)
{
    auto sprite = QAVBindSprite::create();
    sprite->initWithFile(localPath(token, reward.getImagePath()));
    sprite->bind(animation, movie);
    sprite->setOpacity(0);
    return add(sprite);
}

void HomeLoginBonus2Layer::addShadow(const Reward& today)
{
    for (int number = 1; number <= SHADOW_COUNT; ++number)
        addFollower(today, fmt::format("item2Shadow{}", number));
}

void HomeLoginBonus2Layer::addWhite(const Reward& today)
{
    // The same picture again on other movies, blended additively so that it brightens what lies
    // under it.
    for (int number = 1; number <= WHITE_COUNT; ++number)
        addFollower(today, fmt::format("item2White{}", number))->setBlend(Blend::ADDITIVE);
}

// Arrow k leads from item k to item k + 1, and item k shows entry k - 1.
void HomeLoginBonus2Layer::addItems(const Rewards& rewards)
{
    for (int index = 0; index < ENTRY_COUNT; ++index) {
        // The list may be shorter than the strip, and an entry within it may be null, as yesterday
        // is on the first day.
        const bool hasReward = index < std::ssize(rewards) && rewards[index];
        if (hasReward && index < ITEM_COUNT)
            addItem(*rewards[index], index);

        // Each entry controls the arrow that leads to it, except yesterday, which shares arrow1
        // with today: that arrow goes if either end is missing. With 5 entries, 0 to 4, arrows 5,
        // 6 and 7 are hidden and the strip ends at item 5. Arrow 7 stays only when there is an
        // eighth entry, though that one gets no picture.
        auto* arrow = animation->findMovie(fmt::format("arrow{}", index == YESTERDAY ? 1 : index));
        if (!hasReward && arrow)
            arrow->GotoAndStop("hidden");
    }
}

void HomeLoginBonus2Layer::addItem(const Reward& reward, int index)
{
    QAVBindSprite* item = addFollower(reward, fmt::format("item{}", index + 1));
    item->setTag(FIRST_ITEM_TAG + index);
    // Lets the label, a child of the picture, fade in and out along with it.
    item->setCascadeOpacityEnabled(true);

    auto label = makeLabel(reward.getLabel(), LABEL_SCALE, { 1, 0 });
    label->setPosition({ item->getContentSize().width, 0 });
    // The label sits in the picture's bottom right corner. Its tag, like the item's, is built from
    // the index, so that hideLabels can find it again.
    item->addChild(label, 0, FIRST_LABEL_TAG + index);
}

void HomeLoginBonus2Layer::addTitle(const Campaign& campaign)
{
    const std::string ownPicture = campaign.getTitleImagePath();
    title = add(Sprite::create());
    title->initWithFile(localPath(token, ownPicture.empty() ? Resources::getPath(Image::Loginbonus6) : ownPicture));
    // Starts 108 to the right of its resting place, at 661.431 + 108 = 769.431, and slideTitleIn
    // moves it back by the same distance. Changing one without the other would leave the title off
    // its place.
    title->setPosition(centred(TITLE_POSITION + Point{ TITLE_SLIDE_DISTANCE, 0 }));
    title->setOpacity(0);
}

Ref<Label> HomeLoginBonus2Layer::makeLabel(const std::string& text, float scale, Point anchor) const
{
    auto label = Label::create();
    label->setBitmapFont(localPath(token, FONT));
    label->setString(text);
    label->setScale(scale);
    label->setAnchorPoint(anchor);
    return label;
}

void HomeLoginBonus2Layer::handleEvents()
{
    QAV::Animation& timeline = animation->getAnimation();
    // The event names come from the animation file and must match it. Without showEnd no tap would
    // count, and without end the layer would not close.
    timeline.AddEventHandler("showCaption", [this] {
        slideTitleIn();
        playEffect(token, Sound::EnvelopeSlide);
    });
    timeline.AddEventHandler("itemFlash", [this] {
        caption->setVisible(true);
        playEffect(token, Sound::Success03);
    });
    timeline.AddEventHandler("showEnd", [this] { touchEnabled = true; });
    timeline.AddEventHandler("end", [this] { finish(); });

    auto onBegan = [this](const Touch&) {
        // The exchange lets a single tap through, so the exit scene cannot be started twice. Taps
        // before showEnd do nothing.
        if (std::exchange(touchEnabled, false))
            leave();
        // Claims the touch even when it has no effect, so that nothing under the layer reacts to
        // it.
        return true;
    };
    addListener({ .swallows = true, .onBegan = onBegan });
}

void HomeLoginBonus2Layer::slideTitleIn()
{
    if (title) {
        auto slide = easeOut(moveBy(TITLE_SLIDE_SECONDS, { -TITLE_SLIDE_DISTANCE, 0 }), 2);
        title->runAction(parallel({ slide, fadeIn(TITLE_SLIDE_SECONDS) }));
    }
}

void HomeLoginBonus2Layer::playScene(const char* label)
{
    if (auto* scene = animation->findMovie("scene"))
        scene->GotoAndPlay(label);
}

void HomeLoginBonus2Layer::hideLabels()
{
    caption->setVisible(false);
    for (int index = 0; index < ITEM_COUNT; ++index) {
        // Entries without a reward have no item, so a missing tag is normal here.
        if (Node* item = getChildByTag(FIRST_ITEM_TAG + index))
            item->getChildByTag(FIRST_LABEL_TAG + index)->setVisible(false);
    }
}

// Starts the way out but does not remove the layer: the exit scene goes on to the end event, and
// finish does the rest.
void HomeLoginBonus2Layer::leave()
{
    if (title)
        title->runAction(fadeOut(TITLE_FADE_OUT_SECONDS));
    hideLabels();
    playScene("exit");
}

void HomeLoginBonus2Layer::finish()
{
    removeAndForget(animation);
    // An empty campaign id is what marks the bonus as seen. It is saved before dismiss, so that
    // the callback already finds the record in its new state. The ticket's record is stored by a
    // call of its own.
    record->setLoginBonusCampaignId("");
    if (type == MONTHLY_TICKET)
        record->saveMonthlyTicketLoginBonus();
    else
        record->save();
    dismiss();
}

}
