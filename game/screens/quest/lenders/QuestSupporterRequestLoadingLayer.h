#pragma once

#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

// Covers the screen until friends and supporters are renewed, or until that has failed, and then goes on.
class QuestSupporterRequestLoadingLayer : public LoadingLayer {
public:
    static engine::Ref<QuestSupporterRequestLoadingLayer> create()
    {
        return engine::create<QuestSupporterRequestLoadingLayer>();
    }

    void showWithQuestSupporterRequest(Callback onReady);
    void update(float seconds) override;

private:
    Callback callback;
};

}
