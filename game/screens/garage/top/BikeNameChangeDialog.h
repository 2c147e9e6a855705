#pragma once

#include "game/ui/dialogs/InputDialog.h"
#include "game/ui/layers/LoadingLayer.h"

namespace storvex {
enum class ResultType : int;
}

namespace korvan {

class BikeBox;

// Asks for a bike's new name, has the moderation service look at it and sends it. It closes when the server has it.
class BikeNameChangeDialog : public InputDialog {
public:
    using Bike = std::shared_ptr<BikeBox>;

    static engine::Ref<BikeNameChangeDialog> create(const AssetToken& token, const Bike& bike)
    {
        return engine::create<BikeNameChangeDialog>(token, bike);
    }
    // Fetches its files and shows it.
    static void open(const Bike& bike);

    bool init(const AssetToken& token, const Bike& renamed);

private:
    void ask() override;
    void onOkClicked() override { onChangeNameClicked(); }
    void onChangeNameClicked();
    void checkName(const std::string& name);
    void onChecked(const std::string& name, storvex::ResultType result);
    void send(const std::string& name);
    void setBusy(bool busy);

    Bike bike;
    engine::Ref<LoadingLayer> cover; // while the name is being checked
    bool isBusy = false; // from the check to the server's answer
};

}
