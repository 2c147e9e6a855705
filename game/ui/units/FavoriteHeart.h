#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Json.h"
#include "game/base/Lock.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

// The heart of a detail page. It makes a unit or an artifact a favourite, which can't be sold or used up. It is two
// buttons of the page's layout in one place, and the server's answer puts one in the place of the other.
class FavoriteHeart : public engine::Node {
public:
    struct Buttons {
        int mark;
        int unmark;
    };

    // One field of the request's body.
    struct Wish {
        std::string field;
        JsonPtr value;
    };
    using MakeWish = std::function<Wish(bool isFavorite)>;

    // Shows the buttons and adds itself to the page.
    static FavoriteHeart* addTo(
        LayoutLoaderNode& page, Buttons buttons, const AssetToken& token, bool isFavorite, MakeWish makeWish);
    static void getRequiredAssets(AssetNames& files);

    FavoriteHeart(Button* mark, Button* unmark, MakeWish makeWish);

    bool isSending() const { return sending.isHeld(); }
    bool containLocation(engine::Point location) const;

    std::function<bool()> mayAct; // optional; asked before a tap counts
    std::function<void()> onChanged; // optional

private:
    void onTapped(bool isFavorite);
    void show(bool isFavorite);

    engine::Ref<Button> mark;
    engine::Ref<Button> unmark;
    MakeWish makeWish;
    Lock sending;
};

}
