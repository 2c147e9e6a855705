#pragma once

#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/scene/Scene.h"
#include "game/ui/Backable.h"
#include "game/ui/ZOrder.h"

namespace korvan {

// The base of every overlay that isn't a dialog. It dims the screen, takes every touch that reaches it and joins the
// scene's back-key stack. A subclass adds its content as children.
class ModalLayer : public engine::ColorLayer, public Backable {
public:
    using Callback = std::function<void()>;
    static constexpr uint8_t DIMMED = 191;

    static engine::Ref<ModalLayer> create() { return engine::create<ModalLayer>(); }
    bool init();

    // On the scene in front, or on a given one. Without a scene nothing happens.
    virtual void show();
    virtual void show(engine::Scene* scene);

    // It goes in the next frame, once however often it is asked.
    virtual void dismiss();

    // The level that it will be shown at.
    virtual int getZOrder() const { return zOrder != 0 ? zOrder : ZOrder::MODAL; }
    void setZOrder(int z) { zOrder = z; }

    // The back key runs the callback if there is one, else this; a plain layer stays.
    virtual void onAndroidBackKeyPressed() {}
    bool getAndroidBackButtonEnabled() const { return androidBackButtonEnabled; }
    void setAndroidBackButtonEnabled(bool enable) { androidBackButtonEnabled = enable; }
    bool takesBackKey() const override { return androidBackButtonEnabled; }
    void handleBackKey() override;

    const Callback& getOnDismissedCallback() const { return onDismissedCallback; }
    const Callback& getOnWillDismissCallback() const { return onWillDismissCallback; }
    const Callback& getOnAndroidBackKeyCallback() const { return onAndroidBackKeyCallback; }
    void setOnDismissedCallback(Callback callback) { onDismissedCallback = std::move(callback); }
    void setOnWillDismissCallback(Callback callback) { onWillDismissCallback = std::move(callback); }
    void setOnAndroidBackKeyCallback(Callback callback) { onAndroidBackKeyCallback = std::move(callback); }

protected:
    void finishDismissing();

    engine::Ref<engine::Listener> touchListener;
    bool isDismissing = false;

private:
    Callback onDismissedCallback;
    Callback onWillDismissCallback;
    Callback onAndroidBackKeyCallback;
    int zOrder = 0;
    bool androidBackButtonEnabled = true;
};

}
