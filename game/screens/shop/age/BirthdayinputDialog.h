/*
 * Declares a dialog that is the delegate of its own edit boxes and gathers their texts until OK
 * turns them into one callback.
 */
#pragma once

#include "engine/controls/EditBox.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks for a birthday in the past. It stays open when it has one; its owner closes it.
class BirthdayinputDialog : public AbsDialog, private engine::EditBoxDelegate {
public:
    using BirthdayCallback = std::function<void(int year, int month, int day)>;

    static engine::Ref<BirthdayinputDialog> create(const AssetToken& token)
    {
        return engine::create<BirthdayinputDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

    const BirthdayCallback& getOnBirthdayInputDidFinishedCalback() const { return onFinished; }
    void setOnBirthdayInputDidFinishedCalback(BirthdayCallback callback) { onFinished = std::move(callback); }

    void onOkClicked() override;

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    // Runs while the player types and changes just the box. The members below stay as they are
    // until editBoxReturn().
    void editBoxTextChanged(engine::EditBox* box, const std::string& text) override;
    void editBoxReturn(engine::EditBox* box) override;

    // May be unset; OK then plays its sound and nothing else happens.
    BirthdayCallback onFinished;
    // Kept as text, so that a part that hasn't been entered is empty and can be told from a typed
    // 0.
    std::string year;
    std::string month;
    std::string day;
};

}
