#pragma once

#include <functional>
#include <optional>

namespace korvan {

struct BattleRun;

// Lets a beaten party ride on: for gems, free where the quest allows it, or in a training.
class Continue {
public:
    using Callback = std::function<void()>;
    // The server's count of the run's continues comes only with one that was found to be counted.
    using OnGranted = std::function<void(std::optional<int> serverCount, bool playsStory)>;

    Continue(BattleRun& run, OnGranted onGranted)
        : run(run)
        , onGranted(std::move(onGranted))
    {
    }

    void sendQuestRetryRequest();
    void retryQuestFreeContinue();
    void retryTrainingMode();

    // For a run that was saved while it waited for the answer.
    void checkInterruptedContinue(Callback onNotCounted);

private:
    void beginContinue();
    void sendQuestRetryCountApiRequest(Callback onNotCounted);

    BattleRun& run;
    OnGranted onGranted;
};

}
