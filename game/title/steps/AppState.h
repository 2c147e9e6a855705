#pragma once

#include "game/base/state/StateMachine.h"
#include "game/platform/Singleton.h"

namespace korvan {

// The order of the start-up's named steps, for the download scene. It does no work itself: its observers hear the name
// of each step, do what belongs to it, and then let it go on with `ExecState` or jump. For the engine thread only.
class AppState : public StateMachine, public Singleton<AppState> {
public:
    static constexpr char INIT[] = "StateInit";
    static constexpr char INIT_DID_FINISHED[] = "StateInitDidFinished";
    static constexpr char CHECK_MAINTENANCE[] = "StateCheckMaintenance";
    static constexpr char UPDATE_MASTER_DATA[] = "StateUpdateMasterData";
    static constexpr char REGISTER_USER[] = "StateRegisterUser";
    static constexpr char UPDATE_USER_DATA[] = "StateUpdateUserData";
    static constexpr char CONFIRM_DAVOZI_CONNECT[] = "StateConfirmDavoziConnect";
    static constexpr char REQUEST_DAVOZI_OTP[] = "StateRequestDavoziOtp";
    static constexpr char WAIT_DAVOZI_TOKEN_GET[] = "StateWaitDavoziTokenGet";
    static constexpr char CHECK_DAVOZI_TOKEN[] = "StateCheckDavoziToken";
    static constexpr char REQUEST_DAVOZI_CONNECTION[] = "StateRequestDavoziConnection";
    static constexpr char SHOW_DAVOZI_CONNECTED_DIALOG[] = "StateShowDavoziConnectedDialog";
    static constexpr char ASSET_PREPARATION[] = "StateAssetPreparation";
    static constexpr char RESUME_BIKE_SCENE[] = "StateResumeBikeScene";
    static constexpr char RUNNING_APP[] = "StateRunningApp";
    static constexpr char ERROR[] = "StateError";
    static constexpr char CANCELED[] = "StateCanceled";

    void StartState() { jumpTo(INIT); }
    void ExecState() { Exec(); }
    void Exit() { exit(); }

    // The name of the step that comes next, followed by ":".
    std::string DumpState() const { return to_string(); }
    bool isAt(const std::string& step) const { return DumpState() == step + ":"; }

    void goErrorState(const std::string& message);
    void goCanceledState() { jumpTo(CANCELED); }
    void goUpdateMasterDataState() { jumpTo(UPDATE_MASTER_DATA); }
    void goRequestDavoziOtpState() { jumpTo(REQUEST_DAVOZI_OTP); }
    void goCheckDavoziTokenState() { jumpTo(CHECK_DAVOZI_TOKEN); }
    void goAssetPreparationState() { jumpTo(ASSET_PREPARATION); }

    std::string getErrorMessage() const { return errorMessage; }

private:
    State stateNamed(std::string_view name);
    void jumpTo(std::string_view name);
    void chooseSuccessorOf(std::string_view name);

    std::string errorMessage;
};

}
