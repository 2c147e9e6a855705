#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

// The plus and minus over a thumbnail, for choosing how many of a stack to use. A button steps when it is pressed,
// steps every frame once it has been held for half a second, and hides at its limit.
class UnitCountNode : public engine::Node {
public:
    using Callback = std::function<void(int total)>;

    // The total starts at `base`, and can go down to 0 and up by `maxSteps`.
    static engine::Ref<UnitCountNode> create(const AssetToken& token, int base, int maxSteps);
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, int base, int maxSteps);

    // One step. False at the limit.
    bool updateCount(bool up);

    const Callback& getOnPlusCallback() const { return onPlusCallback; }
    void setOnPlusCallback(Callback callback) { onPlusCallback = std::move(callback); }
    const Callback& getOnMinusCallback() const { return onMinusCallback; }
    void setOnMinusCallback(Callback callback) { onMinusCallback = std::move(callback); }

    Button* getPlusButton() const { return plusButton; }
    Button* getMinusButton() const { return minusButton; }

private:
    void showButtons();

    Callback onPlusCallback;
    Callback onMinusCallback;
    engine::Ref<Button> plusButton;
    engine::Ref<Button> minusButton;
    int total = 0;
    int highestTotal = 0;
};

}
