#pragma once

struct LoginResult;

namespace korvan {

class GameServerRequest;
struct TitleMachine;

// Who is playing: the account that the store's SDK names, and the player whom the game server knows by it.
class PlayerLogin {
public:
    explicit PlayerLogin(TitleMachine& title)
        : title(title)
    {
    }

    // From the touch that starts the game to TAP_START_BUTTON. A login that the player cancels never answers, so the
    // title takes touches until one has.
    void start();
    // The road of most stores.
    void loginAndroid();
    // Has the next start ask again.
    void forget() { platformLoginState = PlatformLogin::NONE; }

    // Gives a device without a player a new one.
    void DoRegisterUserAndroid();

private:
    enum class PlatformLogin { NONE, ASKING_SDK, ASKING_SERVER, DONE };

    void onAccountChosen(const LoginResult& login);
    void gameserverLoginAndroid();
    void onAccountRefused(GameServerRequest& refused);
    void finishPlatformLogin();

    // The road of the publisher's own store
    void loginZELMAR();
    void gameserverLoginZELMAR();
    void onPublisherLoginRefused(GameServerRequest& refused);

    TitleMachine& title;
    PlatformLogin platformLoginState = PlatformLogin::NONE;
};

}
