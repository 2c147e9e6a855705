/*
 * Joins two layout buttons into one switch for the favourite state, with one of them visible at a
 * time. addTo() gives them their pictures, shows the one that fits the state and adds the node to
 * the page. A tap sends the wish that the page's own function makes, and the buttons change places
 * only when the answer has come.
 */
#include "game/ui/units/FavoriteHeart.h"

#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/DoubleTapCover.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

using namespace engine;

namespace {

void setPicture(Button& button, const std::string& file)
{
    // The size from the layout is read first and set again at the end, so that the new pictures
    // don't change it.
    const Size size = button.getPreferredSize();
    for (ControlState state : { ControlState::Normal, ControlState::Selected, ControlState::Highlighted })
        button.setBackground(state, NineSliceSprite::create(file));
    button.setPreferredSize(size);
}

}

void FavoriteHeart::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Image::ButtonLock01, Resources::Image::ButtonLock02);
}

FavoriteHeart* FavoriteHeart::addTo(
    LayoutLoaderNode& page, Buttons buttons, const AssetToken& token, bool isFavorite, MakeWish makeWish)
{
    auto* mark = page.child<Button>(buttons.mark);
    auto* unmark = page.child<Button>(buttons.unmark);
    setPicture(*mark, assetPath(token, Resources::Image::ButtonLock01));
    setPicture(*unmark, assetPath(token, Resources::Image::ButtonLock02));

    const auto heart = make<FavoriteHeart>(mark, unmark, std::move(makeWish));
    heart->show(isFavorite);
    return page.add(heart);
}

FavoriteHeart::FavoriteHeart(Button* mark, Button* unmark, MakeWish makeWish)
    : mark(mark)
    , unmark(unmark)
    , makeWish(std::move(makeWish))
{
    mark->addTapHandler([this] { onTapped(true); });
    unmark->addTapHandler([this] { onTapped(false); });
}

bool FavoriteHeart::containLocation(Point location) const
{
    // When the page has hidden both buttons, this picks `unmark`, and the visibility test below
    // makes the answer false.
    const Button* shown = mark->isVisible() ? mark : unmark;
    return shown->isVisible() && UIUtil::containLocation(shown, location);
}

void FavoriteHeart::show(bool isFavorite)
{
    mark->setVisible(!isFavorite);
    unmark->setVisible(isFavorite);
}

void FavoriteHeart::onTapped(bool isFavorite)
{
    // A tap is dropped while a request is under way. An unset `mayAct` allows it.
    if (isSending() || (mayAct && !mayAct()))
        return;
    MenuSound::play(isFavorite ? MenuSound::DECIDE01 : MenuSound::CANCEL);

    const Wish wish = makeWish(isFavorite);
    auto request = std::make_shared<GameServerRequest>("favorite");
    request->addParam(wish.field, wish.value);
    // The hold lives inside the callback, so isSending() stays true for as long as the callback
    // exists.
    LoadingLayer::send(request, whileAlive(this, [this, isFavorite, hold = sending.hold()](GameServerRequest&) {
        // This puts the opposite button under the finger, where the second tap of a double tap
        // would undo the first.
        show(isFavorite);
        DoubleTapCover::lay(*getParent()); // a quick answer comes between the two taps
        callIfSet(onChanged);
    }));
}

}
