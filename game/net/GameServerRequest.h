#pragma once

#include "game/net/GameServerError.h"
#include "game/net/JsonRequest.h"
#include "game/net/LostAnswers.h"

#include <functional>
#include <span>

namespace korvan {

// One call of the game server's API. It is signed with the device key and names the signature of the last accepted
// call. By the time a success is reported, the answer's own signature has been checked and its user data applied.
//
//     auto request = std::make_shared<GameServerRequest>("user/setting");
//     request->addParam("setting_list", settings);
//     HttpClient::getInstance()->send(request,
//         [](GameServerRequest& answered) { use(answered.getResponse()); },
//         [](GameServerRequest& failed) { failed.handleErrors(nullptr); });
class GameServerRequest : public JsonRequest {
public:
    static constexpr const char* BLANK_SIGNATURE = "BLANK_SIGNATURE";

    explicit GameServerRequest(const std::string& path);

    // Starts the signature chain afresh with this call.
    void setForceBlankSignature() { forceBlankSignature = true; }

    bool getForceFriend() const { return forceFriend; }
    void setForceFriend(bool isForced) { forceFriend = isForced; }

    // No two game-server calls overlap, whichever threads send them. After a lost answer the player's data is fetched
    // anew first, unless this is the same call again.
    void send() override;

    // For a call that could cost the player something if it met other data than they saw when they asked for it. If the
    // data has to be fetched anew, the call isn't sent: it fails, and the player looks again.
    void setNeedsShownData() { needsShownData = true; }
    bool wasHeldBack() const { return needsShownData && hasRefetched; }

    // Whether the data was fetched anew. Then the player had asked for this on a screen that showed older data.
    bool getHasRefetched() const { return hasRefetched; }

    // The decoded body of a success, or of a refusal whose body is JSON; else null.
    const JsonPtr& getResponse() const { return response; }
    const std::vector<GameServerError>& getErrors() const { return errors; }
    bool hasError(int code) const;
    // What the first error says to the player. Empty without one.
    std::string getErrorText() const;

    // Whether the server itself has said no, with whatever HTTP status.
    bool isRefused() const { return isAnswerSigned && (status == STATUS_CLIENT_ERROR || !errors.empty()); }
    // What that says about the player of this device.
    enum class Refusal {
        None, // no answer came, or none that is signed
        Passing, // whoever plays is refused for the moment
        UnknownPlayer, // the server doesn't know this player, or no longer on this phone
        Other,
    };
    Refusal getRefusal() const;
    bool isRefusedForGood() const { return isRefused() && getRefusal() != Refusal::Passing; }

    // As the answer's headers announced it.
    const std::string& getMasterVersion() const { return masterVersion; }

    // Applies the user-data sections and the log setting of an answer; false when a section was malformed.
    bool updateUserData(JsonPtr root);

    // The standard way to show a failure; errors/FailurePlan.h decides what happens. `callback` may be empty; it
    // receives true when the master data has been updated and the call may be repeated, false when it is given up. It
    // hears nothing when the way leads home, as after an update with `returnHome`, or to the title.
    // These two show dialogs, and so are defined in game/app/ServerErrorDialogs.cpp.
    void handleErrors(
        std::function<void(bool)> callback, bool returnHome = true, bool cancelable = true, bool silent = false);
    static void showNextError(
        std::function<void()> finish, int index, std::vector<GameServerError> errors, bool cancelable);

    // Calls in a row that got no answer at all.
    static int getNoResponseCount() { return _noResponseCount; }
    static void resetNoResponseCount() { _noResponseCount = 0; }

    static std::string getLastSignature();
    static void setLastSignature(const std::string& signature);

    // Base addresses, each ending in "/".
    static std::string getBaseEndpoint();
    static std::string getGameClientEndpoint();
    static std::string getNewsEndpoint() { return getBaseEndpoint(); }
    static std::string getCloudfrontEndpoint();

protected:
    std::string constructPostData() override;
    std::vector<std::string> constructHeaders() override;
    void dataReceivedImpl(const std::string& headers, const std::string& body) override;

    static std::string expectedResponseSignature(const std::string& body);
    virtual void validateResponseSignature(const std::string& signature, const std::string& body);
    virtual void successDataReceivedImpl(const std::string& body);
    virtual void errorDataReceivedImpl(const std::string& body);

    // Hands the customer-support codes of an answer to the scene manager, which reports whether all of them worked.
    virtual void execCustomerServiceCode(const std::string& body, std::function<void(bool)> onDone);

    std::vector<GameServerError> errors;

private:
    bool hasAnyError(std::span<const int> codes) const;
    void exchange(const LostAnswers::Call& call);
    bool refetchPlayer(bool startsChainAfresh = false);
    void readHeaders(const std::string& headers, const std::string& body);
    void takeHeader(const std::string& name, const std::string& value, const std::string& body);
    void updateLastSignature();
    const JsonPtr& parsed(const std::string& body);

    static inline std::atomic<int> _noResponseCount = 0;

    bool forceFriend = false;
    bool forceBlankSignature = false;
    bool canUpdateSignature = true;
    bool isAnswerSigned = false;
    bool hasRefetched = false;
    bool needsShownData = false;
    std::string signatureSource;
    std::string sentSignature;
    JsonPtr parsedBody;
    JsonPtr response;
    std::string masterVersion;
};

}
