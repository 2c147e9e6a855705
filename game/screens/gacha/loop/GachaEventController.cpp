/*
 * Turns an event from the gacha screens into a new state and lets the nodes draw it. invoke()
 * drops page buttons pressed behind a dialog, plays sound and music by the old state, and then has
 * change() work on a copy, first by the table STEPS and then by the switch. The copy replaces the
 * old state, and the nodes are rendered if its state value is a different one.
 */
#include "game/screens/gacha/loop/GachaEventController.h"

#include "engine/scene/Director.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/master/gacha/GachaPlan.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/gacha/loop/GachaProvisionPercentageReducer.h"
#include "game/title/MaintenanceManager.h"

#include <algorithm>

namespace korvan {

namespace {

using enum GachaEvent::Event;

// Back and home are not among them, so they make no tap sound from here.
constexpr GachaEvent::Event SOUNDING[] = { MOVE_CONTENT_NODE_BY_ARROW, TOUCH_MORE_DETAIL_BUTTON,
    TOUCH_PROVISION_PERCENTAGE_BUTTON, TOUCH_WEB_PROVISION_PERCENTAGE_BUTTON, TOUCH_GACHA_PLAN_LIST_NODE,
    TOUCH_GACHA_NORMAL_PROBABILITY_TAB, TOUCH_GACHA_FIXED_PROBABILITY_TAB };

// The buttons of the page itself.
constexpr GachaEvent::Event FROM_PAGE[] = { TOUCH_MORE_DETAIL_BUTTON, TOUCH_PROVISION_PERCENTAGE_BUTTON,
    TOUCH_BACK_BUTTON, TOUCH_HOME_BUTTON };

// The events that always lead to the same state.
constexpr struct {
    GachaEvent::Event event;
    GachaState::State state;
} STEPS[] = {
    { DONE_INITIALIZATION, GachaState::IDLE },
    { UPDATE_POCKET, GachaState::UPDATE_POCKET },
    { UPDATED_POCKET, GachaState::IDLE },
    { GO_PREVIOUS_CONTENT_NODE, GachaState::UPDATE_CONTENT_NODE_PREVIOUS },
    { GO_NEXT_CONTENT_NODE, GachaState::UPDATE_CONTENT_NODE_NEXT },
    { MOVE_CONTENT_NODE_BY_ARROW, GachaState::WAIT_UNTIL_MOVING_COMPLETION },
    { MOVE_CONTENT_NODE_BY_SWIPE, GachaState::WAIT_UNTIL_MOVING_COMPLETION },
    { WAIT_TO_MOVE_CONTENT_NODE, GachaState::IDLE },
    { CHANGED_CONTENT_NODE, GachaState::IDLE },
    { TOUCH_MORE_DETAIL_BUTTON, GachaState::SHOW_MORE_DETAIL_VIEW },
    { WAIT_TO_DISMISS_MORE_DETAIL_VIEW, GachaState::WAIT_TO_DISMISS_MORE_DETAIL_VIEW },
    { DISMISS_MORE_DETAIL_VIEW, GachaState::DISMISS_MORE_DETAIL_VIEW },
    { DISMISSED_MORE_DETAIL_VIEW, GachaState::IDLE },
    { WAIT_TO_TAP_GACHA_LIST_ITEM, GachaState::WAIT_TO_TAP_GACHA_PLAN_LIST_ITEM },
    { DISMISSED_GACHA_PLAN_LIST_DIALOG, GachaState::IDLE },
    { WAIT_TO_CONTROL_PROVISION_PERCENTAGE_DIALOG, GachaState::WAIT_TO_DISMISS_GACHA_PROVISION_PERCENTAGE_DIALOG },
    { WILL_DISMISS_PROVISION_PERCENTAGE_DIALOG, GachaState::DISMISSING_GACHA_PROVISION_PERCENTAGE_DIALOG },
    { DISMISSED_PROVISION_PERCENTAGE_DIALOG_AND_SHOW_PLAN_LIST_NODE, GachaState::WAIT_TO_TAP_GACHA_PLAN_LIST_ITEM },
    { DISMISSED_PROVISION_PERCENTAGE_DIALOG_AND_SHOW_CONTENT_NODE, GachaState::IDLE },
    { WAIT_TO_TAP_PROBABILITY_TAB, GachaState::WAIT_TO_DISMISS_GACHA_PROVISION_PERCENTAGE_DIALOG },
    { WAIT_TO_TAP_PROBABILITY_FULL, GachaState::WAIT_TO_DISMISS_GACHA_PROVISION_PERCENTAGE_DIALOG },
};

void openRates(GachaState& next, const std::shared_ptr<Gacha2>& gacha)
{
    // Without a gacha, or with one whose rates are disabled, next stays as it was and nothing is
    // rendered.
    if (!gacha || !gacha->isProvisionPercentageEnabled())
        return;
    // The id goes in before the build, which is handed nothing but the state.
    next.providedGachaId = gacha->getID();
    GachaProvisionPercentageReducer::buildNormalSpotProvisions(next);
    next.state = GachaState::SHOW_GACHA_PROVISION_PERCENTAGE_DIALOG;
}

void change(GachaState& next, const GachaEvent& event)
{
    const auto gacha = next.getCurrentGacha();
    const auto step = std::ranges::find(STEPS, event.event, [](const auto& entry) { return entry.event; });
    // An event in the table is finished here, so a case for it in the switch would have no effect.
    if (step != std::end(STEPS)) {
        next.state = step->state;
        return;
    }

    switch (event.event) {
    case CHANGE_CONTENT_NODE:
        // With 5 gachas the places 0 to 4 are valid. An event without a number carries -1 and
        // changes nothing, and neither does the place already shown.
        if (event.intValue >= 0 && event.intValue < std::ssize(next.gachas) && event.intValue != next.viewIndex) {
            next.viewIndex = event.intValue;
            next.state = GachaState::UPDATE_CONTENT_NODE;
        }
        break;
    case TOUCH_PROVISION_PERCENTAGE_BUTTON:
        // A plan with several gachas first asks which one is meant. Otherwise the rates open
        // directly, and openRates() itself checks for a missing gacha or disabled rates.
        if (gacha && gacha->isProvisionPercentageEnabled()
            && next.getGachaListThatHasBelongedCurrentGachaPlan().size() > 1)
            next.state = GachaState::SHOW_GACHA_PLAN_LIST_DIALOG;
        else
            openRates(next, gacha);
        break;
    case TOUCH_WEB_PROVISION_PERCENTAGE_BUTTON: openRates(next, gacha); break;
    case TOUCH_GACHA_PLAN_LIST_NODE:
        // Once a touch has opened the rates, the state has moved on, so a second touch on the list
        // is ignored.
        if (next.state == GachaState::WAIT_TO_TAP_GACHA_PLAN_LIST_ITEM)
            openRates(next, Gacha2::get(event.stringValue));
        break;
    case TOUCH_GACHA_NORMAL_PROBABILITY_TAB:
        GachaProvisionPercentageReducer::buildNormalSpotProvisions(next);
        next.state = GachaState::SWITCH_GACHA_NORMAL_PROBABILITY;
        break;
    case TOUCH_GACHA_FIXED_PROBABILITY_TAB:
        GachaProvisionPercentageReducer::buildDecidedSpotProvisions(next);
        next.state = GachaState::SWITCH_GACHA_FIXED_PROBABILITY;
        break;
    case TOUCH_BACK_BUTTON: engine::Director::getInstance().popScene(); break;
    case TOUCH_HOME_BUTTON: openers::returnToHome(); break;
    default: break;
    }
}

}

void GachaEventController::invoke(const GachaEvent& event)
{
    // Of two that were pressed at once, the first has opened something.
    const SceneBase* scene = SceneBase::getRunning();
    // Dropped before the sound, the music and the change, so the press has no effect at all. The
    // button from the web page is not in FROM_PAGE and still gets through.
    if (scene && scene->isShowingDialog() && std::ranges::count(FROM_PAGE, event.event) > 0)
        return;

    // Both read the state from before the event, so they must come before it is replaced.
    playTapSound(event.event);
    playMusic(event.event);

    // A copy is changed, so whoever still holds the former state sees it as it was.
    auto next = std::make_shared<GachaState>(*state);
    change(*next, event);
    // This compares the state values and not the data with them. An event that ends in the same
    // value still replaces the state, but without a render.
    const bool isNewState = next->state != state->state;
    state = std::move(next);
    if (isNewState) {
        for (GachaRenderableNode* node : nodes)
            node->render(state);
    }
}

void GachaEventController::playTapSound(GachaEvent::Event event) const
{
    const auto gacha = state->getCurrentGacha();
    const bool isClosed = gacha && MaintenanceManager::getInstance()->isThisGachaUnderMaintenance(gacha->getID());
    // While the current gacha is under maintenance its taps are silent, though the event is still
    // carried out.
    if (!isClosed && std::ranges::count(SOUNDING, event) > 0)
        MenuSound::play(MenuSound::DECIDE01);
}

// A plan brings its own music; the others have the home's.
void GachaEventController::playMusic(GachaEvent::Event event) const
{
    if (event == TOUCH_HOME_BUTTON)
        BgmEngine::getInstance()->playDefaultBGM(false);
    // Music is chosen when the page is ready and when the row has finished changing, so that
    // gachas passed on the way don't start theirs.
    if (event != DONE_INITIALIZATION && event != CHANGED_CONTENT_NODE)
        return;

    const auto plan = state->getCurrentGachaPlan();
    const std::string path = plan ? plan->getGachaBgmPath() : "";
    // This covers both a gacha without a plan and a plan without music of its own.
    if (path.empty())
        BgmEngine::getInstance()->playDefaultBGM(true);
    else
        BgmEngine::getInstance()->prepareAndPlay(path, true);
}

}
