#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class Gacha2;
class GachaContent;

// Asks whether the player wants to pay for a draw. It sends nothing itself.
//
//     auto dialog = GachaConfirmDialog::create(token);
//     dialog->setGachaInfo(*gacha, *draw, price, count);
//     dialog->setYesCallback(dialog->dismissAfter([=] { sendDraw(); }));     // a closing dialog takes no second tap
//     dialog->show();
class GachaConfirmDialog : public AbsDialog {
public:
    static engine::Ref<GachaConfirmDialog> create(const AssetToken& token)
    {
        return engine::create<GachaConfirmDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    // What any draw from this gacha is paid with.
    static void getRequiredContentAssets(AssetNames& files, const Gacha2& gacha);
    bool init(const AssetToken& granted);

    // `draw` is the one whose button was pressed: the two of a gacha may be paid with different things.
    void setGachaInfo(const Gacha2& gacha, const GachaContent& draw, long price, int numberOfDraws);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    LayoutLoaderNode* layout = nullptr;
};

}
