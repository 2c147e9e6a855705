#pragma once

#include "game/screens/garage/parts/PartsInfo.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// The questions that come before a sub part is fitted, since it can't be taken off again. The yes callback says yes.
class BikePartsConfirmDialog : public AbsDialog {
public:
    enum class Question {
        Overwrite, // the old part and the new one
        Disappear, // the old part, which will be lost
        NotRemove, // the part for a free slot
    };

    // Fetches its files and shows it.
    static void ask(Question question, const std::vector<PartsInfo>& parts, Callback onYes);
    static void getRequiredAssets(AssetNames& files);

    bool init(const AssetToken& token, Question asked, const std::vector<PartsInfo>& shown);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    Question question = Question::NotRemove;
    std::vector<PartsInfo> parts;
};

}
