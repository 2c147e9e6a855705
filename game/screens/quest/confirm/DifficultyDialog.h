#pragma once

#include "game/base/Resources.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Shows one level of difficulty at a time, between a minus and a plus button, and hands the chosen one on. A button
// that is held steps quickly. What there is to tell about a level is for the subclasses.
class DifficultyDialog : public AbsDialog {
public:
    void setOnDifficultySelected(std::function<void(int)> callback) { onDifficultySelected = std::move(callback); }

    using AbsDialog::show;
    // A level without a row shows nothing.
    void show(int zOrder) override;
    void onOkClicked() override;

protected:
    enum Tag { DIFFICULTY = 3, MESSAGE = 6, MINUS = 23, PLUS = 24 };

    engine::Ref<engine::Node> loadLevels(Resources::Layout file);
    void setLevels(std::vector<int> offered, int chosen);
    int getLevel() const { return level; }

    // False when it has no row.
    virtual bool showLevel() = 0;

    LayoutLoaderNode* layout = nullptr;
    bool hidesUselessButtons = false;

private:
    void step(int direction);
    bool showContent();

    std::vector<int> levels;
    int level = 1;
    std::function<void(int)> onDifficultySelected;
};

}
