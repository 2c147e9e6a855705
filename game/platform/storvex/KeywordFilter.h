#pragma once

#include "game/platform/Singleton.h"
#include "game/platform/storvex/PendingAnswer.h"
#include "game/platform/storvex/Xuid.h"

namespace storvex {

// What the service says of a text. Any other number refuses it too.
enum class ResultType : int { REFUSED = 1, ACCEPTED, CHECK_FAILED };

// The parent company's moderation service, which looks at the names that players choose. Answers reach the callbacks
// on the engine thread, never inside the call; on a host without the SDK none comes.
class KeywordFilter : public korvan::Singleton<KeywordFilter> {
public:
    static const char* version() { return "1.2.8"; }

    // The SDK's id of this installation; "" when it has none.
    std::string uuid() const;
    bool isAuthorized() const;
    // Forgets whose texts it checks, as it must after the account has moved.
    void resetAuthorization() const;
    void authorize(const std::string& text, std::function<void()> onSuccess, FailureCallback onFailure);
    void queryXuid(std::function<void(const Xuid&)> onSuccess, FailureCallback onFailure, int selector);
    void registerXuid(const Xuid& xuid, std::function<void()> onSuccess, FailureCallback onFailure);
    // Leaves `signature` alone on a host without the SDK.
    void sign(const std::string& text, std::string& signature) const;

    void enableCache(bool enable) const;
    void updateKeywordList(std::function<void()> onSuccess, FailureCallback onFailure);

    void filter(const std::string& text, std::function<void(ResultType)> onChecked);
    // By the keywords that the device knows already.
    bool isRestricted(const std::string& text) const;

    // Where the entries of the SDK's listener classes deliver.
    struct Answers {
        PendingAnswer<> authorize;
        PendingAnswer<const Xuid&> queryXuid;
        PendingAnswer<> registerXuid;
        PendingAnswer<> updateKeywordList;
        korvan::CallbackSlot<ResultType> filter;
    };
    const Answers& getAnswers() const { return answers; }

private:
    Answers answers;
};

}
