/*
 * Shows a ranking in two steps. `init` builds the background, the header and the layer of lists
 * from what the device already has; once the transition is over, a single request asks the server
 * for the current standing. Its success gathers and prepares the assets anew and hands their token
 * to the lists, while its failure leaves the scene.
 */
#include "game/screens/events/RankingScene.h"

#include "engine/graphics/nodes/Sprite.h"
#include "engine/scene/View.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/screens/events/rankings/RankingLayer.h"
#include "game/screens/events/rankings/refreshRanking.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/events/LeagueUtil.h"
#include "game/userdata/events/Ranking.h"

namespace korvan {

using namespace engine;

namespace {
constexpr auto BACKGROUND = Resources::Background::Bg0010_2;
// From back to front. The league's picture and the header's ground share the lowest place.
enum Z { BACKGROUND_Z, LISTS_Z, HEADER_Z };
}

void RankingScene::open(const std::string& rankingId)
{
    // Later steps use the ranking's master without a check, so an unknown id has to stop here,
    // before a scene exists.
    if (findMasterRow(MasterTypes::TYPE_RANKING, rankingId))
        openScreen<RankingScene>(rankingId);
}

void RankingScene::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    RankingLayer::getRequiredAssets(files);
    addAssets(files, BACKGROUND, Resources::Image::HeaderLabel0070, Resources::Image::HeaderX);
}

void RankingScene::getRequiredContentAssets(AssetNames& files, const std::string& rankingId)
{
    const auto ranking = RankingMaster::get(rankingId);
    RankingLayer::getRequiredContentAssets(files, *ranking);
    for (const std::string& picture : LeagueUtil::getBackgroundPathList(ranking->getLeagueSettingId()))
        files.insert(picture);
}

bool RankingScene::init(const AssetToken& token, const std::string& shownId)
{
    if (!SceneBase::init(token))
        return false;
    rankingId = shownId;
    const auto ranking = RankingMaster::get(rankingId);
    addBackground(token, LeagueUtil::getBackgroundPath(LeagueUtil::findStanding(*ranking)));
    const auto header = HeaderNode::create(token);
    header->setTitleImage(Resources::Image::HeaderLabel0070);
    addChild(header, HEADER_Z);

    lists = add(RankingLayer::create(token, ranking), LISTS_Z);
    return true;
}

// The league's, under the header's ground; without a league the usual one.
void RankingScene::addBackground(const AssetToken& token, const std::string& leaguePicture)
{
    // No path and a sprite that could not be made end alike, with the usual background.
    const auto picture = leaguePicture.empty() ? nullptr : Sprite::create(assetPath(token, leaguePicture));
    if (!picture) {
        addBackdrop(*this, token, BACKGROUND, BACKGROUND_Z);
        return;
    }
    const Size screen = visibleSize();
    picture->setPosition({ screen.width / 2, screen.height / 2 });
    addChild(picture, BACKGROUND_Z);
    if (const auto ground = Sprite::create(assetPath(token, Resources::Image::HeaderX))) {
        // Puts the ground's upper edge at the top of the screen: at a screen height of 1000 and a
        // ground of 100, its centre is at 950.
        ground->setPosition({ screen.width / 2, screen.height - ground->getContentSize().height / 2 });
        addChild(ground, BACKGROUND_Z);
    }
}

void RankingScene::onEnterTransitionDidFinish()
{
    SceneBase::onEnterTransitionDidFinish();
    // `exchange` sets the flag and returns the old value, so only the first arrival sends the
    // request and coming back to the scene does not repeat it.
    if (!std::exchange(isRequested, true))
        request();
}

void RankingScene::request()
{
    // Without an entry of the player's the group is unknown; the empty id makes `refreshRanking`
    // leave it out of the question.
    const auto own = RankingDetail::get(rankingId, UserData::getInstance()->getID());
    refreshRanking(rankingId, own ? own->getGroupId() : "", whileAlive(this, [this] { showLists(); }),
        whileAlive(this, [](bool) { Director::getInstance().popScene(); }));
}

void RankingScene::showLists()
{
    // The server's answer can change what the lists need, so the names gathered when the scene
    // opened may no longer be enough.
    AssetNames files;
    getRequiredAssets(files);
    getRequiredContentAssets(files, rankingId);
    AssetFileUtils::prepareAssets(
        files, whileAlive(this, [this](const AssetToken& token) { lists->showLists(token); }));
}

}
