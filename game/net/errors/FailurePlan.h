#pragma once

namespace korvan {

class GameServerRequest;

// What the standard error handling does about a failed call: the decision, apart from the dialogs that carry it out.
struct FailurePlan {
    enum class Dialogs {
        None,
        NoConnection, // "api_generic_error_communication_traffic"
        GivingUp, // "api_generic_error_2_communication_traffic"
        Outdated, // "api_outdated_screen_error"
        EachError, // one after the other, by ServerErrorRule
    };

    enum class Finish {
        ReportFailure, // the caller's callback receives false
        ReportUpdated, // it receives true
        UpdateMasterData,
        ReturnToTitle,
        ReturnToHome,
    };

    // So many calls in a row without any answer send the player to the title.
    static constexpr int MOST_UNANSWERED_CALLS = 5;

    Dialogs dialogs;
    Finish finish; // after the last dialog, or at once when there is none

    // Asks the openers which scene is running. Giving up starts the count of unanswered calls anew.
    static FailurePlan decide(const GameServerRequest& failed, bool hasCallback, bool silent);

    // For a player whom the title would cost something: the caller hears of the failure instead.
    FailurePlan staying() const;

    bool operator==(const FailurePlan&) const = default;
};

}
