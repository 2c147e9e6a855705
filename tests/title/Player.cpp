/*
 * Gets from wherever the game is to home or into a ride by dealing with what stands in the way.
 * play() polls meetNext() once a frame check and keeps the names it answers with. What lies in
 * front goes first: a dialog or page is dealt with before the start prompt behind it. Nodes
 * already met are remembered, so that one which takes time to close isn't answered twice.
 */
#include "tests/title/Player.h"

#include "game/app/web/WebViewLayer.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/scene/BikeScene.h"
#include "game/screens/story/NovelPlaybackScene.h"
#include "game/title/scene/OpeningScene.h"
#include "game/ui/dialogs/CommonDialog.h"

using namespace engine;
using namespace korvan;

namespace {

// One play may hold several starts, each with its downloads.
constexpr auto PATIENCE_FOR_ALL = 4 * desktop::Pilot::PATIENCE;

// The first key whose text is on the screen gives the name, so the order matters where one text
// contains another.
constexpr const char* DIALOG_KEYS[] = {
    "dialog_retry_minus_one",
    "dialog_back_to_title",
    "dialog_error_unknown_back_to_title",
    "dialog_error_unknown_needs_restart",
    "dialog_error_connect_failed",
    "dialog_error_unknown_phone",
    "dialog_error_unknown_account",
    "dialog_error_load_master_data",
    "dialog_error_masterdata_back_to_title",
    "dialog_error_masterdata_needs_retry",
    "dialog_error_asset_download",
    "dialog_error_asset_storage",
    "dialog_error_request_davozi_otp",
    "dialog_error_get_davozi_token",
    "dialog_success_davozi_connection",
    "dialog_migration_error_12",
    "api_generic_error",
    "api_under_maintenance_error",
    "api_client_update_required_error_android",
    "api_master_update_required_error",
    "api_generic_error_communication_traffic",
};

}

std::vector<std::string> Player::play(size_t mostEncounters)
{
    std::vector<std::string> trail;
    // The condition does the work itself: each check may confirm, dismiss or tap something before
    // it looks at the trail.
    auto hasEnded = [&] {
        callIfSet(onFrame);
        if (auto encounter = meetNext())
            trail.push_back(*encounter);
        const std::string last = trail.empty() ? "" : trail.back();
        return trail.size() >= mostEncounters || last == "home" || last == "ride";
    };
    // When patience runs out, the trail ends with the title's state, or with -1 if there is no
    // title.
    if (!game.waitUntil(hasEnded, PATIENCE_FOR_ALL))
        trail.push_back(fmt::format("stuck in state {}", game.title() ? int(game.title()->getCurrentState()) : -1));
    return trail;
}

std::optional<std::string> Player::meetNext()
{
    if (game.isAtHome())
        return "home";
    if (BikeScene::getRunning())
        return "ride";
    if (runningSceneAs<NovelPlaybackScene>())
        return "lesson";

    if (Ref<CommonDialog> dialog = game.findFront<CommonDialog>()) {
        // A dialog that was answered but still shows holds everything back, the start prompt
        // included.
        if (!isNew(dialog))
            return std::nullopt;
        game.wait(0.3f);
        std::string name = nameOfDialog();
        callIfSet(onObstacle);
        // The title may have stayed at its prompt behind the dialog, so it may be tapped again.
        hasTapped = false;
        dialog->onOkClicked();
        return name;
    }
    if (Ref<WebViewLayer> page = game.findFront<WebViewLayer>(); page && isNew(page)) {
        callIfSet(onObstacle);
        page->dismiss();
        return "page";
    }

    const bool isAtPrompt = game.title() && game.title()->getCurrentState() == TitleState::SHOW_START_BUTTON;
    if (!isAtPrompt)
        hasTapped = false;
    // The exchange comes last on purpose: during a transition it isn't reached, and the one tap
    // isn't used up.
    if (!isAtPrompt || Director::getInstance().isInTransition() || std::exchange(hasTapped, true))
        return std::nullopt;

    game.tapToStart();
    return "title";
}

bool Player::isNew(Node* obstacle)
{
    // A node that is gone locks to null and matches nothing, even if a new one takes its address.
    if (std::ranges::any_of(met, [&](const auto& earlier) { return earlier.lock() == obstacle; }))
        return false;
    met.emplace_back(obstacle);
    return true;
}

std::string Player::nameOfDialog() const
{
    for (const char* key : DIALOG_KEYS) {
        const std::string text = tableText(key);
        // Only the part before a placeholder can be compared, as the screen shows the value filled
        // in. Without a brace, find() gives npos and the whole text is taken.
        if (game.shows(text.substr(0, text.find('{'))))
            return key;
    }
    return "another dialog";
}
