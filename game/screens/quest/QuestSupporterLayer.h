#pragma once

#include "game/battle/rules/QuestChoice.h"
#include "game/screens/quest/lenders/SupporterRow.h"
#include "game/screens/social/ControlableFriendLayerBase.h"

namespace korvan {

class LayoutLoaderNode;
class MenuListLayer;

// The list of those who may come along on a quest, with a tab for each kind of unit that they lend. A tap takes one
// along to the quest's confirmation. The raids derive a list of their own.
//
//     QuestSupporterLayer::open(*this, { { scenario, chapter, section }, quest, stamina });
class QuestSupporterLayer : public ControlableFriendLayerBase {
public:
    // Fetches its files and the lenders, and shows it over the running scene, unless the opener has gone by then.
    static void open(engine::Node& opener, const QuestChoice& choice);
    // The same, but the opener is hidden behind it until the player comes back.
    static void openInPlaceOf(engine::Node& opener, const QuestChoice& choice);

    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<QuestSupporterLayer> create(const AssetToken& token, const QuestChoice& choice)
    {
        return engine::create<QuestSupporterLayer>(token, choice);
    }
    bool init(const AssetToken& token, const QuestChoice& choice);

    void onRentalElementPressed(RentalUnitType slot);
    void onAndroidBackKeyPressed() override { onBackButtonPressed(); }

    using Supporters = std::vector<std::shared_ptr<QuestSupporter>>;
    const Supporters& getShownSupporters() const { return shown; }

protected:
    void showChoice() override;
    virtual void onSupporterPressed(const std::shared_ptr<QuestSupporter>& supporter);
    virtual void onSkipSupporterPressed();
    void onBackButtonPressed();

    QuestChoice choice;
    RentalUnitType currentSlot{};

private:
    static void openOver(engine::Node& opener, bool replacesIt, const QuestChoice& choice);

    void buildHeader();
    void buildContent();
    void buildList();
    bool touchTab(engine::Point location);

    void listCandidates();
    void relayout();
    engine::Ref<SupporterRow> getRow(const std::shared_ptr<QuestSupporter>& supporter);
    void logChoice(const QuestSupporter& chosen) const;

    engine::ColorLayer* darkLayer = nullptr;
    LayoutLoaderNode* root = nullptr;
    MenuListLayer* list = nullptr;
    Supporters candidates; // of the current tab
    Supporters shown; // those that pass the filters, in order
    bool canSkip = false; // the quest allows to ride without one, or there is nobody at all
    std::map<QuestSupporter*, engine::Ref<SupporterRow>> rows; // of the current tab; null is the row for riding alone
};

}
