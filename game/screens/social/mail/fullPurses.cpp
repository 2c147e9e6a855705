/*
 * Finds which of the player's capped holdings are full while a letter would still add to them, as
 * lines of text, and plays those lines over a dialog a moment later.
 */
#include "game/screens/social/mail/fullPurses.h"

#include "engine/actions/Actions.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/ui/UIUtil.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/mail/Mail.h"
#include "game/userdata/raids/RaidCounters.h"

#include <algorithm>

namespace korvan {

namespace {
constexpr float SHOW_SECONDS = 0.2f;
}

std::vector<std::string> findFullPurses(const std::vector<std::shared_ptr<Mail>>& letters)
{
    const auto* player = UserData::getInstance();
    const struct {
        bool isFull;
        int (Mail::*getAmount)() const;
        const char* text;
    } PURSES[] = {
        { player->getSC() >= CurrencyUtil::MAX_SC1, &Mail::getSc1, "common_shizuku_is_over" },
        { player->getSC2() >= CurrencyUtil::MaxSc2(), &Mail::getSc2, "common_chip_is_over" },
        { player->getRaidTotalPoint() >= RaidPoint::MAX_DAILY_RAID_POINT, &Mail::getAnima, "common_anima_is_over" },
        { player->getQuestOpenKey() >= CurrencyUtil::MAX_KEY, &Mail::getQuestOpenKey, "common_key_is_over" },
    };
    std::vector<std::string> texts;
    for (const auto& [isFull, getAmount, text] : PURSES) {
        // A full purse alone gives no line: with keys and anima both full, and only a letter with
        // 3 keys, just the key line comes out.
        if (isFull && std::ranges::any_of(letters, [&](const auto& letter) { return (*letter.*getAmount)() >= 1; }))
            texts.push_back(tableText(text));
    }
    return texts;
}

void tellFullPurses(AbsDialog& dialog, const AssetToken& token, const std::vector<std::string>& texts)
{
    if (texts.empty())
        return;
    // The callback runs after this function has returned, so it carries copies of the token and
    // texts; the dialog is only referred to.
    dialog.runAction(engine::actions::after(SHOW_SECONDS, [=, &dialog] {
        LineMessageNode::playEach(token, &dialog, nullptr, texts, {}, UIUtil::KEEP_LINE_MESSAGE_DURATION);
    }));
}

}
