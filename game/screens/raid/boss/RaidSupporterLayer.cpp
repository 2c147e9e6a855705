#include "game/screens/raid/boss/RaidSupporterLayer.h"

#include "game/assets/AssetFileUtils.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/userdata/quests/QuestSupporter.h"

namespace korvan {

void RaidSupporterLayer::openConfirmation(
    engine::Node& opener, bool replacesIt, const QuestChoice& choice, OnClosed onClosed)
{
    AssetNames files;
    QuestConfirmLayer::getRequiredAssets(files);
    QuestConfirmLayer::getRequiredContentAssets(files, choice);
    AssetFileUtils::prepareAssets(files, whileAlive(&opener, [=, &opener](const AssetToken& token) {
        const auto screen = QuestConfirmLayer::create(token, choice, replacesIt ? &opener : nullptr);
        screen->setOnDismissedCallback(
            whileAlive(&opener, [onClosed, shown = screen.get()] { onClosed(shown->getIsExpiredBattleAt()); }));
        opener.setVisible(!replacesIt);
        screen->show();
    }));
}

void RaidSupporterLayer::onSupporterPressed(const std::shared_ptr<QuestSupporter>& supporter)
{
    supporter->setCurrentRentalUnitType(currentSlot);
    choice.supporter = supporter;
    confirm();
}

void RaidSupporterLayer::onSkipSupporterPressed()
{
    choice.supporter = nullptr;
    confirm();
}

void RaidSupporterLayer::confirm()
{
    if (std::exchange(isBusy, true))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    openConfirmation(*this, true, choice, [this](bool hasBattleEnded) {
        isBusy = false;
        isExpiredBattleAt = hasBattleEnded;
        if (hasBattleEnded)
            dismiss();
    });
}

}
