/*
 * Puts the pictures and texts of the current HomeLayerArgs on the home's buttons. show() goes
 * through story, gacha, special quest, invasion and sale icon, and passes "" where there is
 * nothing to show, which hides the node. showGacha() also stores the campaign's gachas and the
 * source of its balloon text. updateGachaPop() and hasGachaCampaignEnded() work from these between
 * two calls of show().
 */
#include "game/screens/home/hub/board/CampaignArt.h"

#include "engine/graphics/TextureCache.h"
#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/Resources.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/events/invasions/InvasionBannerMaster.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/row/Relations.h"
#include "game/master/shops/SaleIconMaster.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/screens/home/hub/contents/NewMarks.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/shrinkToFit.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

using namespace homeTags;
using engine::ControlState;
using Message = HomeCampaignMessageMaster;

namespace {

constexpr ControlState BUTTON_STATES[] = { ControlState::Normal, ControlState::Highlighted, ControlState::Selected,
    ControlState::Disabled };

constexpr float BALLOON_RIM = 8;

// The first message of the type that `isUsable` accepts, or null.
std::shared_ptr<Message> findMessage(const HomeLayerArgs& contents, Message::Type type, auto isUsable)
{
    for (const auto& message : contents.campaignMessages)
        if (message->getType() == type && isUsable(*message))
            return message;
    return nullptr;
}

// Starts again from the laid-out scale, so the size left by a longer message doesn't carry over to
// a shorter one. The rim is taken off on both sides: a balloon of 120 by 40 leaves 104 by 24 for
// the text.
void fitIntoBalloon(engine::Label& message, float largest, engine::Size balloon)
{
    message.setScale(largest);
    shrinkToFit(message, { balloon.width - 2 * BALLOON_RIM, balloon.height - 2 * BALLOON_RIM });
}

}

CampaignArt::CampaignArt(const Board& board)
    : board(board)
    , messageScale(board.find(GACHA_MESSAGE)->getScale())
{
    board.show({ SPECIAL_CAMPAIGN, SALE_ICON, GACHA_MESSAGE, GACHA_MESSAGE_FRAME }, false);
    // There is no source yet, so this clears whatever texts the layout has in the two balloons.
    updateGachaPop();
}

void CampaignArt::show(const HomeLayerArgs& contents, const AssetToken& token)
{
    showStory(contents, token);
    showGacha(contents, token);
    // Both parts depend on this one unlock. Until then the special and invasion marks stay hidden,
    // as the constructors left them.
    if (UserData::getInstance()->isSupporterAndSpecialQuestUnlocked()) {
        showSpecial(contents, token);
        showInvasion(contents, token);
    }
    showMark(SALE_ICON, token, contents.saleIcon ? contents.saleIcon->getImagePath() : "");
}

// One text goes to either the count or the time balloon, depending on isRestCount, and the other
// gets "". So at most one of them is visible, and none if the text is empty.
void CampaignArt::updateGachaPop() const
{
    const GachaHomePop pop = getGachaPop ? getGachaPop() : GachaHomePop();
    showText(GACHA_COUNT, GACHA_COUNT_FRAME, pop.isRestCount ? pop.balloonText : "");
    showText(GACHA_TIME, GACHA_TIME_FRAME, pop.isRestCount ? "" : pop.balloonText);
}

bool CampaignArt::hasGachaCampaignEnded() const
{
    const long now = Time::now();
    // True as soon as one of the stored gachas is no longer to be shown, even if others still are.
    // An empty list gives false, so having no campaign doesn't count as an ended one.
    return !std::ranges::all_of(
        campaignGachas, [now](const auto& gacha) { return GachaUtil::shouldShowGacha(gacha->getRow(), now); });
}

void CampaignArt::showStory(const HomeLayerArgs& contents, const AssetToken& token) const
{
    // A message whose picture has no path under this token is passed over, so a later one of the
    // same type can take its place.
    auto message = findMessage(contents, Message::Type::STORY,
        [&](const Message& each) { return !assetPath(token, each.getTextImagePath()).empty(); });
    showMark(STORY_NEW, token, message ? message->getTextImagePath() : "");
}

void CampaignArt::showSpecial(const HomeLayerArgs& contents, const AssetToken& token)
{
    // The condition ignores the message itself: during the SUPPORTER tutorial no message is
    // accepted, and the campaign mark is hidden.
    auto message = findMessage(
        contents, Message::Type::SPECIAL_QUEST, [](const Message&) { return !isTeaching(TutorialType::SUPPORTER); });
    const bool hasCampaign = showMark(SPECIAL_CAMPAIGN, token, message ? message->getTextImagePath() : "");
    const bool isNew = updateSpecialQuestNew();
    board.show({ SPECIAL_NEW }, isNew);
    // Comes after both visibilities are settled. The marks alternate only when both are up; with
    // one or none the list is empty.
    specialMarks.play(isNew && hasCampaign ? TakingTurns::Marks{ board.find(SPECIAL_NEW), board.find(SPECIAL_CAMPAIGN) }
                                           : TakingTurns::Marks{});
}

void CampaignArt::showInvasion(const HomeLayerArgs& contents, const AssetToken& token) const
{
    const auto& banner = contents.invasionBanner;
    // False for no banner as well as for one whose picture can't be loaded. Both cases fall back
    // to the standard background, which also replaces the banner of a campaign that is over.
    const bool hasBanner = banner && setBackground(INVASION, token, banner->getBannerPath());
    if (!hasBanner)
        setBackground(INVASION, token, Resources::getPath(Resources::Image::HomeDiamondbuttonNormal));
    board.show({ INVASION_DECORATION }, !hasBanner);
    showMark(INVASION_NEW, token, contents.questCampaign ? contents.questCampaign->getInvasionTextImagePath() : "");
}

void CampaignArt::showGacha(const HomeLayerArgs& contents, const AssetToken& token)
{
    const bool isOffered = UserData::getInstance()->isGachaUnlocked() && !isTeaching(TutorialType::GACHA);
    // isOffered is part of the condition, so a locked gacha or its tutorial gives no message. That
    // empties the gacha list, the pop source and the text below without a separate branch.
    auto gachaMessage = findMessage(contents, Message::Type::GACHA,
        [&](const Message& message) { return isOffered && message.shouldShowByGacha(contents.time); });
    campaignGachas = getExisting<Gacha2>(gachaMessage ? gachaMessage->getVisibleGachaMasterIdList() : Schedule::Ids());
    getGachaPop = gachaMessage ? gachaMessage->getGachaHomePopSource() : nullptr;
    showText(GACHA_MESSAGE, GACHA_MESSAGE_FRAME, gachaMessage ? gachaMessage->getMessage() : "");
    fitIntoBalloon(*board.find<engine::Label>(GACHA_MESSAGE), messageScale,
        board.find(GACHA_MESSAGE_FRAME)->getBoundingBox().size);
    // Has to follow the change of getGachaPop, or the balloons would show the previous campaign's
    // text until the next update.
    updateGachaPop();
    board.show({ GACHA_NEW }, isOffered && hasUnseenGacha());
    if (!isOffered)
        return;

    // Here a button that isn't offered has already been left with the background it had. The
    // decoration belongs to the standard background and gives way to a campaign's own art.
    const bool hasOwnArt = gachaMessage && setBackground(GACHA, token, gachaMessage->getGachaButtonImagePath());
    if (!hasOwnArt)
        setBackground(GACHA, token, Resources::getPath(Resources::Image::GachabuttonBase));
    board.show({ GACHA_DECORATION }, !hasOwnArt);
}

bool CampaignArt::showMark(int tag, const AssetToken& token, const std::string& picture) const
{
    const bool isShown = showPicture(board.find<engine::Sprite>(tag), token, picture);
    board.show({ tag }, isShown);
    return isShown;
}

void CampaignArt::showText(int labelTag, int frameTag, const std::string& text) const
{
    board.find<engine::Label>(labelTag)->setString(text);
    board.show({ labelTag, frameTag }, !text.empty());
}

// True means that the picture is on the button, including when it was there before. False leaves
// the old background in place, so the caller has to set another.
bool CampaignArt::setBackground(int buttonTag, const AssetToken& token, const std::string& picture) const
{
    const std::string path = assetPath(token, picture);
    auto texture = path.empty() ? nullptr : engine::TextureCache::getInstance().load(path);
    if (!texture)
        return false;

    Button* button = board.find<Button>(buttonTag);
    auto* old = button->getBackground(ControlState::Normal);
    // Checking Normal is enough, since the loop below gives all four states the same sprite.
    if (old && texture == old->getTexture())
        return true;
    auto background = engine::NineSliceSprite::create(path);
    for (ControlState state : BUTTON_STATES)
        button->setBackground(state, background);
    return true;
}

}
