#pragma once

#include "engine/controls/EditBox.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/layers/LoadingLayer.h"

namespace storvex {
enum class ResultType : int;
}

namespace korvan {

class BikeBox;

// Asks for a bike's new name, has the moderation service look at it and sends it. It closes when the server has it.
class BikeNameChangeDialog : public AbsDialog, private engine::EditBoxDelegate {
public:
    using Bike = std::shared_ptr<BikeBox>;

    static engine::Ref<BikeNameChangeDialog> create(const AssetToken& token, const Bike& bike)
    {
        return engine::create<BikeNameChangeDialog>(token, bike);
    }
    static void getRequiredAssets(AssetNames& files);
    // Fetches its files and shows it.
    static void open(const Bike& bike);

    bool init(const AssetToken& token, const Bike& renamed);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void editBoxTextChanged(engine::EditBox*, const std::string& text) override;
    void showNote(const std::string& text);
    void onChangeNameClicked();
    void checkName(const std::string& name);
    void onChecked(const std::string& name, storvex::ResultType result);
    void send(const std::string& name);
    void setBusy(bool busy);

    Bike bike;
    engine::Label* noteLabel = nullptr;
    engine::EditBox* nameEditBox = nullptr;
    engine::Ref<LoadingLayer> cover; // while the name is being checked
    bool isBusy = false; // from the check to the server's answer
};

}
