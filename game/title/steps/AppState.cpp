/*
 * Decides which named step of the start-up follows which. Every state runs chooseSuccessorOf()
 * with its own name, which looks the name up in LINKS and tests the conditions at that moment, so
 * a player registered or a run deleted on the way changes the route. Jumps enter a step from
 * outside the table.
 */
#include "game/title/steps/AppState.h"

#include "game/title/steps/Installation.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

bool isUnregistered()
{
    return UserData::getInstance()->getID().empty();
}

// Without a condition a link always applies, so it has to stand last among those of its step.
struct Link {
    std::string_view from;
    std::string_view to;
    bool (*applies)() = nullptr;
};

// A step's first link that applies names its successor. A step without a link ends the run.
constexpr Link LINKS[] = {
    { AppState::INIT, AppState::INIT_DID_FINISHED },
    { AppState::INIT_DID_FINISHED, AppState::CHECK_MAINTENANCE },
    { AppState::CHECK_MAINTENANCE, AppState::REGISTER_USER, isUnregistered },
    { AppState::CHECK_MAINTENANCE, AppState::ASSET_PREPARATION, installation::hasSavedRun },
    { AppState::CHECK_MAINTENANCE, AppState::UPDATE_USER_DATA },
    { AppState::UPDATE_MASTER_DATA, AppState::REGISTER_USER, isUnregistered },
    { AppState::UPDATE_MASTER_DATA, AppState::UPDATE_USER_DATA },
    { AppState::REGISTER_USER, AppState::UPDATE_USER_DATA },
    { AppState::UPDATE_USER_DATA, AppState::CONFIRM_DAVOZI_CONNECT },
    { AppState::CONFIRM_DAVOZI_CONNECT, AppState::ASSET_PREPARATION },
    { AppState::REQUEST_DAVOZI_OTP, AppState::WAIT_DAVOZI_TOKEN_GET },
    { AppState::CHECK_DAVOZI_TOKEN, AppState::REQUEST_DAVOZI_CONNECTION },
    { AppState::REQUEST_DAVOZI_CONNECTION, AppState::SHOW_DAVOZI_CONNECTED_DIALOG },
    { AppState::SHOW_DAVOZI_CONNECTED_DIALOG, AppState::ASSET_PREPARATION },
    { AppState::ASSET_PREPARATION, AppState::RESUME_BIKE_SCENE, installation::hasSavedRun },
    { AppState::ASSET_PREPARATION, AppState::RUNNING_APP },
};

}

void AppState::goErrorState(const std::string& message)
{
    // Stored before the jump, because observers may ask for it as soon as they hear of ERROR.
    errorMessage = message;
    jumpTo(ERROR);
}

StateMachine::State AppState::stateNamed(std::string_view name)
{
    // The lambda keeps only a view of the name, so the name must outlive the state, as the class's
    // constants do.
    return { [this, name] { chooseSuccessorOf(name); }, std::string(name) };
}

void AppState::jumpTo(std::string_view name)
{
    switchTo(stateNamed(name));
    Exec();
}

void AppState::chooseSuccessorOf(std::string_view name)
{
    // Only the player's return from the partner app moves the machine on from here.
    if (name == WAIT_DAVOZI_TOKEN_GET)
        return;

    // After CHECK_MAINTENANCE, a device without a player registers even if it has a saved run. A
    // player with a saved run goes to ASSET_PREPARATION, and any other to UPDATE_USER_DATA.
    auto* link = std::ranges::find_if(
        LINKS, [name](const Link& each) { return each.from == name && (!each.applies || each.applies()); });
    // RUNNING_APP, RESUME_BIKE_SCENE, ERROR and CANCELED have no link and end here.
    if (link == std::end(LINKS))
        exit();
    else if (name == INIT_DID_FINISHED) // has no work to wait for
        switchTo(stateNamed(link->to));
    else
        switchAtNextStep(stateNamed(link->to));
}

}
