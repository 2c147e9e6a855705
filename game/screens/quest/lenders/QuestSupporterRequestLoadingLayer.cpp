/*
 * Asks the request manager at each update whether it is still busy; as soon as it isn't, the layer
 * dismisses itself and runs the callback.
 */
#include "game/screens/quest/lenders/QuestSupporterRequestLoadingLayer.h"

#include "game/base/callIfSet.h"
#include "game/screens/quest/QuestSupporterRequestManager.h"

namespace korvan {

void QuestSupporterRequestLoadingLayer::showWithQuestSupporterRequest(Callback onReady)
{
    callback = std::move(onReady);
    show();
    scheduleUpdate();
}

void QuestSupporterRequestLoadingLayer::update(float seconds)
{
    LoadingLayer::update(seconds);
    if (isDismissing || QuestSupporterRequestManager::getInstance()->isRequesting())
        return;
    dismiss();
    // Emptied before the call, so it can't run a second time.
    callIfSet(std::exchange(callback, nullptr));
}

}
