#pragma once

#include "engine/base/Geometry.h"
#include "game/platform/CallbackSlot.h"
#include "game/platform/Singleton.h"

#include <map>
#include <string>

// The host's own web view, which lies over the game. Its events reach the callbacks on the engine thread.
// A layer names itself as the owner of its callbacks and releases them when it ends.
class WebView : public korvan::Singleton<WebView> {
public:
    using Headers = std::map<std::string, std::string>;
    using Callback = std::function<void()>;
    using BridgeCallback = std::function<void(const std::string& message)>;

    struct Margins {
        int top = 0;
        int bottom = 0;
        int left = 0;
        int right = 0;
    };

    void show(const std::string& url, engine::Point origin, engine::Size size, const Headers& headers) const;
    void show(const std::string& url, Margins margins, const Headers& headers) const;
    void post(const std::string& url, const std::string& body, Margins margins, const Headers& headers) const;
    void dismiss() const;
    void goBack() const;

    void setPageStartedCallback(Callback callback, const void* owner = nullptr) { pageStarted.set(callback, owner); }
    void setPageFinishedCallback(Callback callback, const void* owner = nullptr) { pageFinished.set(callback, owner); }
    void setPageErrorCallback(Callback callback, const void* owner = nullptr) { pageError.set(callback, owner); }
    void setDismissCallback(Callback callback, const void* owner = nullptr) { dismissed.set(callback, owner); }
    void setNativeBridgeCallback(BridgeCallback callback, const void* owner = nullptr) { bridge.set(callback, owner); }

    // Empties the slots that this owner filled, but not those that a newer one has taken over.
    void releaseCallbacks(const void* owner);

    // From the host, on any thread.
    void onPageStarted() const { pageStarted.post(); }
    void onPageFinished() const { pageFinished.post(); }
    void onError() const { pageError.post(); }
    void onWebViewDismiss() const { dismissed.post(); }
    void onNativeBridge(std::string message) const { bridge.post(std::move(message)); }

private:
    korvan::CallbackSlot<> pageStarted;
    korvan::CallbackSlot<> pageFinished;
    korvan::CallbackSlot<> pageError;
    korvan::CallbackSlot<> dismissed;
    korvan::CallbackSlot<const std::string&> bridge;
};
