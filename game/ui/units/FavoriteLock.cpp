/*
 * Lets the player lock and unlock something through two buttons of a page, each shown when the
 * other is hidden. addTo() prepares both and leaves the node with the page. onTapped() asks the
 * page's function for the field to send, and show() runs again only in the callback, so until the
 * answer arrives the page still shows the old state.
 */
#include "game/ui/units/FavoriteLock.h"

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
    // Taken before the backgrounds change and restored after them, so the button keeps the measure
    // that the layout gave it.
    const Size size = button.getPreferredSize();
    for (ControlState state : { ControlState::Normal, ControlState::Selected, ControlState::Highlighted })
        button.setBackground(state, NineSliceSprite::create(file));
    button.setPreferredSize(size);
}

}

void FavoriteLock::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Image::ButtonLock01, Resources::Image::ButtonLock02);
}

FavoriteLock* FavoriteLock::addTo(
    LayoutLoaderNode& page, Buttons buttons, const AssetToken& token, bool isFavorite, MakeWish makeWish)
{
    auto* lock = page.child<Button>(buttons.lock);
    auto* unlock = page.child<Button>(buttons.unlock);
    setPicture(*lock, assetPath(token, Resources::Image::ButtonLock01));
    setPicture(*unlock, assetPath(token, Resources::Image::ButtonLock02));

    const auto favoriteLock = make<FavoriteLock>(lock, unlock, std::move(makeWish));
    favoriteLock->show(isFavorite);
    return page.add(favoriteLock);
}

FavoriteLock::FavoriteLock(Button* lock, Button* unlock, MakeWish makeWish)
    : lock(lock)
    , unlock(unlock)
    , makeWish(std::move(makeWish))
{
    lock->addTapHandler([this] { onTapped(true); });
    unlock->addTapHandler([this] { onTapped(false); });
}

bool FavoriteLock::containLocation(Point location) const
{
    // If `lock` is hidden, `unlock` is the candidate, but it may be hidden as well, hence the
    // second test.
    const Button* shown = lock->isVisible() ? lock : unlock;
    return shown->isVisible() && UIUtil::containLocation(shown, location);
}

void FavoriteLock::show(bool isFavorite)
{
    lock->setVisible(!isFavorite);
    unlock->setVisible(isFavorite);
}

void FavoriteLock::onTapped(bool isFavorite)
{
    // The page's veto is asked only when nothing is being sent. Both checks come before the sound,
    // so a refused tap is silent.
    if (isSending() || (mayAct && !mayAct()))
        return;
    MenuSound::play(isFavorite ? MenuSound::DECIDE01 : MenuSound::CANCEL);

    const Wish wish = makeWish(isFavorite);
    auto request = std::make_shared<GameServerRequest>("favorite");
    request->addParam(wish.field, wish.value);
    // Capturing the hold ties the lock to the life of the callback, and further taps are ignored
    // until it is gone.
    LoadingLayer::send(request, whileAlive(this, [this, isFavorite, hold = sending.hold()](GameServerRequest&) {
        show(isFavorite);
        DoubleTapCover::lay(*getParent()); // a quick answer comes between the two taps
        // Called last, when the buttons already show the new state.
        callIfSet(onChanged);
    }));
}

}
