/*
 * Ranks the riders of a raid by score and fills a row of the ranking with one rider's score, name,
 * medal or number, and an offer to become friends. listAll builds the shared places, and show puts
 * one of them into the row, which may serve several places in turn. Whether a rider has been asked
 * is kept in the place, not in the row, so it outlasts the row's reuse.
 */
#include "game/screens/raid/result/RaidResultListNode.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/translated.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/shop/ShopExpandFriendBoxDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/friendBox.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum Tag { RANK = 1, SCORE = 4, FRIEND_CAPTION = 7, ASK = 9, CANNOT_ASK = 10, NAME = 11 };

constexpr char ASKED[] = "申請済み";

// How a rank is decorated. The last is that of all without a medal.
constexpr int MEDALS[][3] = { { 27, 29, 31 }, { 22, 24, 26 }, { 17, 19, 21 }, { 13, RANK, 16 } };

}

std::vector<std::shared_ptr<RaidPlace>> RaidPlace::listAll(const RaidScoreMap& scores)
{
    std::vector<std::shared_ptr<RaidPlace>> places;
    for (const auto& [id, rider] : scores)
        places.push_back(std::make_shared<RaidPlace>(rider));
    // Equal scores are ordered by the greater user id first, which keeps the order the same from
    // one call to the next.
    std::ranges::sort(places, std::ranges::greater(),
        [](const auto& place) { return std::pair(place->rider.score, place->rider.userId); });
    for (size_t index = 0; index < places.size(); ++index) {
        const bool isShared = index > 0 && places[index]->rider.score == places[index - 1]->rider.score;
        // Scores of 90, 70, 70 and 50 get the ranks 1, 2, 2 and 4: a tie copies the rank before
        // it, which the loop has already set.
        places[index]->rank = isShared ? places[index - 1]->rank : static_cast<int>(index) + 1;
    }
    return places;
}

void RaidResultListNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::RaidResultListInfo);
    ShopExpandFriendBoxDialog::getRequiredAssets(files);
}

bool RaidResultListNode::init(const AssetToken& token)
{
    layout = addLayout(*this, token, Resources::Layout::RaidResultListInfo);
    // Kept because showFriendOffer overwrites this caption for a rider who has been asked, and a
    // reused row needs the wording back.
    offer = layout->child<Label>(FRIEND_CAPTION)->getString();
    layout->onTap(ASK, [this] { onFriendPressed(); });
    return true;
}

void RaidResultListNode::show(const std::shared_ptr<RaidPlace>& shown)
{
    place = shown;
    layout->write(SCORE, std::to_string(place->rider.score));
    layout->write(NAME, shownName(place->rider.userName));
    showRank();
    showFriendOffer();
}

void RaidResultListNode::showRank()
{
    // Rank 1 gives look 0 and rank 3 gives look 2, while rank 4 and beyond, say 7, end at look 3,
    // which includes the number.
    const int medal = std::min(place->rank, static_cast<int>(std::size(MEDALS))) - 1;
    for (int look = 0; look < std::ssize(MEDALS); ++look) {
        for (const int tag : MEDALS[look])
            layout->child(tag)->setVisible(look == medal);
    }
    layout->write(RANK, std::to_string(place->rank));
}

void RaidResultListNode::showFriendOffer()
{
    const UserData* player = UserData::getInstance();
    const std::string& id = place->rider.userId;
    const bool isOffered = id != player->getID() && !player->hasFriendById(id);
    const bool canAsk = !friendBox::isAtLimit() && !place->isAsked;
    layout->child(FRIEND_CAPTION)->setVisible(isOffered);
    layout->child(ASK)->setVisible(isOffered && canAsk);
    layout->child(CANNOT_ASK)->setVisible(isOffered && !canAsk);
    layout->write(FRIEND_CAPTION, place->isAsked ? translated(ASKED) : offer);
}

void RaidResultListNode::onFriendPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    if (friendBox::isFull())
        return ShopExpandFriendBoxDialog::open();

    const auto request = std::make_shared<GameServerRequest>("friend/request");
    request->addParam("user_id", place->rider.userId);
    request->addParam("reason", "raid");
    request->addParam("supporter_is_strong", 0);
    // The reply may come when the row already shows another rider, so the place is captured by
    // itself to mark the right one. The row then redraws whichever place it has by now.
    const auto onAsked = [this, asked = place](GameServerRequest&) {
        asked->isAsked = true;
        showFriendOffer();
    };
    LoadingLayer::send(
        request, whileAlive(this, onAsked), [](GameServerRequest& failed) { failed.handleErrors(nullptr, false); });
}

}
