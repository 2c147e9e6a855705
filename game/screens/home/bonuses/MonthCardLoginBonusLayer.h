#pragma once

#include "engine/scene/Layer.h"

namespace korvan {

class LineMessageNode;

// One line that says that the month card's gems for today have come. It takes every touch, and goes at the first one
// after it has appeared. Add it to a scene, set the callback, and show it.
class MonthCardLoginBonusLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;

    static engine::Ref<MonthCardLoginBonusLayer> create() { return engine::create<MonthCardLoginBonusLayer>(); }
    bool init();

    const Callback& getDissmissCallback() const { return dismissCallback; }
    void setDissmissCallback(Callback callback) { dismissCallback = std::move(callback); }

    // With nothing to tell, it calls back and leaves the scene at once.
    void show();

private:
    void registerTouchHandler();
    void dismiss();

    Callback dismissCallback;
    LineMessageNode* banner = nullptr;
    bool isReady = false;
};

}
