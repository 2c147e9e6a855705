#include "game/app/updateMasterData.h"

#include "engine/scene/Director.h"
#include "game/Openers.h"
#include "game/base/callIfSet.h"

#include <memory>
#include <utility>
#include <vector>

namespace korvan {

namespace {

using Callbacks = std::vector<std::function<void()>>;

// They belong to the scene that updates, and so are forgotten when it makes way for the title.
std::weak_ptr<Callbacks> latest;

void finish(Callbacks& waiting, bool returnHome)
{
    latest.reset(); // whoever asks from now on needs another update
    // Who has asked goes with the old scenes, and may begin nothing any more.
    if (returnHome)
        return openers::returnToHome();
    // Popped first, so that a scene which is opened in answer isn't the one to go.
    engine::Director::getInstance().popScene();
    for (const auto& onUpdated : std::exchange(waiting, {}))
        callIfSet(onUpdated);
}

}

void updateMasterData(std::function<void()> onUpdated, bool returnHome)
{
    auto waiting = latest.lock();
    if (!waiting)
        latest = waiting = std::make_shared<Callbacks>();
    waiting->push_back(std::move(onUpdated));
    openers::pushMasterDataUpdate(returnHome, [=] { finish(*waiting, returnHome); });
}

}
